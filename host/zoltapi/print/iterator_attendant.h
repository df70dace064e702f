// A class of a plug-in that attends the engine's walk through the form, and sets variables on the way.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/export.h"
#include "host/zoltapi/print/data_field.h"
#include "host/zoltapi/print/format_state.h"

namespace zolt::print2 {

// Something that a template configures with a `komponente` element.
class ZOLT_API XMLConfigComponent : public BaseObject {
 public:
  ~XMLConfigComponent() override;
  virtual std::string getName() const;
  virtual std::uint32_t getId() const;
  virtual void setName(const std::string& name);
  virtual void setVariables(BaseIntrusivePtr<SimplyTypedMap> variables);
  // The component's `variable` elements; never null.
  virtual BaseIntrusivePtr<SimplyTypedMap> getVariables();
  virtual void setId(std::uint32_t id);

 private:
  std::string name_;
  BaseIntrusivePtr<SimplyTypedMap> variables_;
  std::uint32_t id_ = 0;
};

class ZOLT_API FormatTemplate {
 public:
  virtual ~FormatTemplate();
  virtual std::string getName() const = 0;
};

// A form (Vordruck) at one place of the layout.
class ZOLT_API FormatTemplateInstanceAbstract {
 public:
  virtual ~FormatTemplateInstanceAbstract();
  virtual const FormatTemplate& getTemplate() const = 0;
};

// Events come in the order of the form. What an attendant does not care for, it leaves alone.
class ZOLT_API IteratorAttendant : public XMLConfigComponent {
 public:
  ~IteratorAttendant() override;
  virtual void beginIteration() {}
  virtual void endIteration() {}
  virtual void beginBlock(FormatState&) {}
  virtual void endBlock(FormatState&) {}
  // Right before the field is printed: what is set now is read then.
  virtual void processDataField(FormatState&, std::uint32_t /*position*/, DataField&) {}
  virtual void reservedEvent6() {}
  virtual void reservedEvent7() {}
  virtual void reservedEvent8() {}
  virtual void reservedEvent9() {}
  virtual void reservedEvent10() {}
  virtual void beginVordruck(FormatState&, const FormatTemplateInstanceAbstract&, std::int32_t /*nummer*/) {}
  virtual void endVordruck(FormatState&) {}
  virtual void beginUntersachbereich(FormatState&, std::int32_t /*reserved*/, std::int32_t /*nummer*/) {}
  virtual void endUntersachbereich(FormatState&) {}
  virtual void beginMziBereich(FormatState&, std::int32_t /*reserved*/, std::int32_t /*nummer*/) {}
  virtual void endMziBereich(FormatState&) {}
  virtual void reservedEvent17() {}
  virtual void reservedEvent18() {}
  virtual void reservedEvent19() {}
  virtual void reservedEvent20() {}
  virtual void reservedEvent21() {}
  virtual void reservedEvent22() {}
  // A text block was prepared. It is rendered after the next data field was reported.
  virtual void blockContextCreated(std::int32_t /*reserved*/, BaseIntrusivePtr<FormatContext>) {}
};

}  // namespace zolt::print2
