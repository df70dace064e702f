#include "host/zoltapi/pdf/content.h"

#include <utility>

#include "util/text.h"

namespace zolt::host::pdf {

void Section::dropHeading() {
  std::string& label = entries.front().label;
  const std::string was = std::exchange(heading, {});
  if (util::contains(was, label)) {
    label = was;
  } else if (!util::contains(label, was)) {
    label = was + ": " + label;
  }
}

}  // namespace zolt::host::pdf
