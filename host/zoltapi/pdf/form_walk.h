// The walk through a form: tells the attendants what comes, and gathers what they make of it.
#pragma once

#include <cstddef>
#include <cstdint>
#include <set>
#include <vector>

#include "host/zoltapi/pdf/block_values.h"
#include "host/zoltapi/pdf/content.h"
#include "host/zoltapi/pdf/vorlage.h"
#include "host/zoltapi/print/format_state.h"
#include "host/zoltapi/print/iterator_attendant.h"

namespace zolt::host::pdf {

using Attendants = std::vector<print2::BaseIntrusivePtr<print2::IteratorAttendant>>;

// Borrows everything.
class FormWalk {
 public:
  FormWalk(const plugin2::iface::IPrintDaten& daten, const BlockValues& values, const Attendants& attendants,
           print2::FormatState& state)
      : daten_(daten), values_(values), attendants_(attendants), state_(state) {}

  // The forms, which the sections borrow.
  std::vector<Section> run(const std::vector<Vordruck>& vordrucke);
  // Afterwards, in UTF-8: "Aktenzeichen 1234", which tells on later pages what they belong to. Empty where a
  // field in the head does.
  const std::string& kennzeichen() const { return kennzeichen_; }

 private:
  struct OpenBlock {
    const Block& block;
    const Vordruck* vordruck;  // null for a block within a form
    std::int32_t nummer;       // occurrence of the innermost group that repeats
    print2::BaseIntrusivePtr<print2::FormatContext> context;
    Section section = {};
    std::string name = {};  // of the occurrence, from its fields
  };

  void walk(const Block& block, const Vordruck* vordruck, const Occurrence& at);
  bool isInHead(const Feld& feld);
  void begin(OpenBlock& open);
  void end(OpenBlock& open);
  void add(Section section);
  // What the attendants make of a value.
  Entry read(const Feld& feld, const Value& value);
  void add(Entry entry);

  const plugin2::iface::IPrintDaten& daten_;
  const BlockValues& values_;
  const Attendants& attendants_;
  print2::FormatState& state_;

  // From the outermost. A block begins when its first field comes, so that an empty one never does.
  std::vector<OpenBlock> open_;
  std::size_t begun_ = 0;
  std::vector<Section> forms_;
  std::uint32_t position_ = 0;  // of the next field
  const Feld* last_ = nullptr;  // the field before it
  std::set<const Feld*> inHead_;
  std::string kennzeichen_;
};

}  // namespace zolt::host::pdf
