// How the aggregates of the rule API fold the values of many fields into one result.
//
// A combiner serves one aggregate and is then thrown away.
#pragma once

#include <cstdint>
#include <set>
#include <type_traits>

#include "rules/base/rule_values.h"
#include "rules/engine/literal_sets.h"

namespace ostralrules_54_0 {

template <class Value, class Result = Value>
class Combiner {
 public:
  virtual ~Combiner() = default;
  virtual void add(const Value& value, bool mayBeNegative) = 0;
  // Values may be missing: fields are absent, or lie beyond what the payload holds. `mayBeNegative`, here and
  // above: a missing one could carry a minus sign.
  virtual void markIncomplete(bool mayBeNegative) = 0;
  // `filtered`: a filter chose among the fields.
  virtual Result result(bool filtered) const = 0;
  // The answer in place of result() when a field carries a formal error.
  virtual Result invalidResult() const = 0;
};

class NumberCombiner final : public Combiner<OVRRationalNumber> {
 public:
  enum class Kind : std::uint8_t { sum, maximum, minimum, first };

  explicit NumberCombiner(Kind kind) : kind_(kind) {}

  // The 0 that stands for an absent number counts as missing.
  void add(const OVRRationalNumber& value, bool mayBeNegative) override;
  void markIncomplete(bool mayBeNegative) override;
  OVRRationalNumber result(bool filtered) const override;
  OVRRationalNumber invalidResult() const override;

  void fold(const OVRRationalNumber& value);  // adds a value as it is

 private:
  Kind kind_;
  bool incomplete_ = false;
  bool smaller_ = false;
  bool noValue_ = true;
  OVRRationalNumber accumulated_{0, false, false, false, false};
};

class DateCombiner final : public Combiner<OVRDate> {
 public:
  using Combine = OVRDate(const OVRDate& accumulated, const OVRDate& value);

  explicit DateCombiner(Combine& combine) : combine_(combine) {}  // OVRDate::max or OVRDate::min

  void add(const OVRDate& value, bool mayBeNegative) override;
  void markIncomplete(bool mayBeNegative) override;
  OVRDate result(bool filtered) const override;
  OVRDate invalidResult() const override;

 private:
  Combine& combine_;
  OVRDate accumulated_ = noDate();
  bool incomplete_ = false;
};

// Of OVRRationalNumber, OVRString or OVRDate.
template <class Value>
class NumberOfDifferentValuesCombiner final : public Combiner<Value, OVRRationalNumber> {
 public:
  void add(const Value& value, bool mayBeNegative) override;
  void markIncomplete(bool mayBeNegative) override;
  OVRRationalNumber result(bool filtered) const override;
  OVRRationalNumber invalidResult() const override;

 private:
  std::conditional_t<std::is_same_v<Value, OVRRationalNumber>, NumberSet, std::set<Value>> values_;
  bool incomplete_ = false;
};

extern template class NumberOfDifferentValuesCombiner<OVRRationalNumber>;
extern template class NumberOfDifferentValuesCombiner<OVRString>;
extern template class NumberOfDifferentValuesCombiner<OVRDate>;

class FirstValueCombinerString final : public Combiner<OVRString> {
 public:
  void add(const OVRString& value, bool mayBeNegative) override;
  void markIncomplete(bool mayBeNegative) override;
  OVRString result(bool filtered) const override;
  OVRString invalidResult() const override;

 private:
  OVRString value_ = emptyString();
};

// A date without moment is passed over, but its flags stay with the one that follows.
class FirstValueCombinerDate final : public Combiner<OVRDate> {
 public:
  void add(const OVRDate& value, bool mayBeNegative) override;
  void markIncomplete(bool mayBeNegative) override;
  OVRDate result(bool filtered) const override;
  OVRDate invalidResult() const override;

 private:
  DateTime moment_;
  bool uncertain_ = false;
  bool invalid_ = false;
  bool incomplete_ = false;
};

class FirstValueCombinerDateRange final : public Combiner<OVRDateRange> {
 public:
  void add(const OVRDateRange& value, bool mayBeNegative) override;
  void markIncomplete(bool mayBeNegative) override;
  OVRDateRange result(bool filtered) const override;
  OVRDateRange invalidResult() const override;

 private:
  OVRDateRange value_ = noDateRange();
  bool uncertain_ = false;
  bool invalid_ = false;
  bool incomplete_ = false;
};

}  // namespace ostralrules_54_0
