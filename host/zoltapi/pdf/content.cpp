#include "host/zoltapi/pdf/content.h"

#include <utility>

#include "util/text.h"

namespace zolt::host::pdf {

std::string Entry::labelWithZeile() const { return zeile.empty() ? label : "Zeile " + zeile + " " + label; }

std::string Entry::tableLabel(bool withZeile) const {
  return (withZeile ? labelWithZeile() : label) + (einheit.empty() ? "" : " in " + einheit);
}

std::string Entry::textWithEinheit() const { return einheit.empty() ? text : text + " " + einheit; }

void Section::dropHeading() {
  std::string& label = entries.front().label;
  const std::string was = std::exchange(heading, {});
  if (util::contains(was, label)) {
    label = was;
  } else if (!util::contains(label, was)) {
    label = was + ": " + label;
  }
}

std::string Section::nameOfSum() const {
  Entry entry = entries.front();
  const bool saysWhat = util::contains(heading, " ");
  if (entry.label.empty() || (saysWhat && !util::contains(entry.label, heading))) entry.label = heading;
  return entry.labelWithZeile();
}

}  // namespace zolt::host::pdf
