// The variables of a print template, by name. Getters answer false, and leave `value` unchanged, when there
// is no such variable; setters replace.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <variant>

#include "host/zoltapi/export.h"
#include "host/zoltapi/print/base_object.h"

namespace zolt::print2 {

enum class variable_scope_t : std::int32_t { kGlobal = 1, kLocal = 2 };

// Variables of one scope while a block is laid out.
class ZOLT_API FormatStateVariables : public BaseObject {
 public:
  explicit FormatStateVariables(std::int32_t contextId);
  ~FormatStateVariables() override;

  bool hasVariable(const std::string& name) const;
  bool getStringVariable(const std::string& name, std::string& value) const;
  bool getIntVariable(const std::string& name, std::int32_t& value) const;
  bool getUnsignedVariable(const std::string& name, std::uint32_t& value) const;
  void setStringVariable(const std::string& name, const std::string& value);
  void setIntVariable(const std::string& name, std::int32_t value);
  void setUnsignedVariable(const std::string& name, std::uint32_t value);
  std::int32_t getContextId() const;

 private:
  std::map<std::string, std::variant<std::string, std::int32_t, std::uint32_t>> variables_;
  std::int32_t contextId_;
};

// Parameters of a component, and what a component exports.
class ZOLT_API SimplyTypedMap : public BaseObject {
 public:
  ~SimplyTypedMap() override;
  const std::map<std::string, std::string>& getVariables() const { return variables_; }
  bool getStringVariable(const std::string& name, std::string& value) const;
  void setStringVariable(const std::string& name, const std::string& value);

 private:
  std::map<std::string, std::string> variables_;
};

// What the layout of one text block reads: "block.text", "kontext" and the like.
class ZOLT_API FormatContext : public BaseObject {
 public:
  ~FormatContext() override;
  bool getStringVariable(const std::string& name, std::string& value) const;
  void setStringVariable(const std::string& name, const std::string& value);

 private:
  std::map<std::string, std::string> variables_;
};

}  // namespace zolt::print2
