// The walk through a form: tells the attendants what comes, and puts on the page what they make of it.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "host/zoltapi/pdf/block_values.h"
#include "host/zoltapi/pdf/page_layout.h"
#include "host/zoltapi/pdf/vorlage.h"
#include "host/zoltapi/print/format_state.h"
#include "host/zoltapi/print/iterator_attendant.h"

namespace zolt::host::pdf {

using Attendants = std::vector<print2::BaseIntrusivePtr<print2::IteratorAttendant>>;

// Borrows everything.
class FormWalk {
 public:
  FormWalk(const plugin2::iface::IPrintDaten& daten, const BlockValues& values, const Attendants& attendants,
           print2::FormatState& state, PageLayout& page)
      : daten_(daten), values_(values), attendants_(attendants), state_(state), page_(page) {}

  void run(const std::vector<Vordruck>& vordrucke);

 private:
  struct OpenBlock {
    const Block& block;
    const Vordruck* vordruck;  // null for a block within a form
    std::int32_t nummer;       // occurrence of the innermost group that repeats
    print2::BaseIntrusivePtr<print2::FormatContext> context;
  };

  void walk(const Block& block, const Vordruck* vordruck, const Occurrence& at);
  bool isInHead(const Feld& feld) const;
  void begin(OpenBlock& open);
  void end(const OpenBlock& open);
  void print(const Feld& feld, const Value& value);
  void addHeadings(std::size_t firstNew);

  const plugin2::iface::IPrintDaten& daten_;
  const BlockValues& values_;
  const Attendants& attendants_;
  print2::FormatState& state_;
  PageLayout& page_;

  // From the outermost. A block begins when its first field comes, so that an empty one never does.
  std::vector<OpenBlock> open_;
  std::size_t begun_ = 0;
  std::uint32_t position_ = 0;  // of the next field
};

}  // namespace zolt::host::pdf
