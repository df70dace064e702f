// The values that rules compute with: a text, a date, a range of dates or an exact number, each with flags
// that tell how far it can be trusted.
//
// Every operation returns a new value and carries the flags on. Values are independent of each other and of
// the payload that they came from.
#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <utility>

#include "rules/base/date_time.h"
#include "rules/base/rational_number.h"

namespace ostralrules_54_0 {

class OVRValue {
 public:
  virtual ~OVRValue() = default;
  virtual bool isInvalid() const = 0;    // the field behind it carries a formal error
  virtual bool isUncertain() const = 0;  // the field behind it is empty or only partly known
  virtual bool hasValue() const = 0;

 protected:
  OVRValue() = default;
  OVRValue(const OVRValue&) = default;
  OVRValue& operator=(const OVRValue&) = default;
};

class OVRString final : public OVRValue {
 public:
  OVRString(std::string text, bool uncertain, bool invalid)
      : text_(std::move(text)), uncertain_(uncertain), invalid_(invalid) {}

  bool isInvalid() const override { return invalid_; }
  bool isUncertain() const override { return uncertain_; }
  bool hasValue() const override { return !text_.empty(); }
  const std::string& text() const { return text_; }

  OVRString concat(const OVRString& other) const;
  OVRString concat(const std::string& other) const;
  bool equals(const OVRString& other) const { return text_ == other.text_; }  // flags don't count

 private:
  std::string text_;
  bool uncertain_;
  bool invalid_;
};

// Bytewise order of the texts; flags don't count.
inline bool lessThan(const OVRString& a, const OVRString& b) { return a.text() < b.text(); }
inline bool operator<(const OVRString& a, const OVRString& b) { return lessThan(a, b); }

class OVRDate final : public OVRValue {
 public:
  OVRDate(DateTime moment, bool uncertain, bool invalid)
      : moment_(moment), uncertain_(uncertain), invalid_(invalid) {}

  bool isInvalid() const override { return invalid_; }
  bool isUncertain() const override { return uncertain_; }
  bool hasValue() const override { return moment_.isSet(); }
  const DateTime& moment() const { return moment_; }

  OVRDate asUncertain() const { return {moment_, true, invalid_}; }
  // The later and the earlier; with one value missing the other, marked uncertain if either was.
  static OVRDate max(const OVRDate& a, const OVRDate& b);
  static OVRDate min(const OVRDate& a, const OVRDate& b);

 private:
  DateTime moment_;
  bool uncertain_;
  bool invalid_;
};

std::strong_ordering operator<=>(const OVRDate& a, const OVRDate& b);
bool operator==(const OVRDate& a, const OVRDate& b);

class OVRDateRange final : public OVRValue {
 public:
  OVRDateRange(DateTime start, DateTime end, bool uncertain, bool invalid)
      : start_(start), end_(end), uncertain_(uncertain), invalid_(invalid) {}

  bool isInvalid() const override { return invalid_; }
  bool isUncertain() const override { return uncertain_; }
  bool hasValue() const override { return start_.isSet() && end_.isSet(); }
  const DateTime& getStart() const { return start_; }
  const DateTime& getEnd() const { return end_; }

  OVRDateRange asUncertain() const { return {start_, end_, true, invalid_}; }

 private:
  DateTime start_;
  DateTime end_;
  bool uncertain_;
  bool invalid_;
};

std::strong_ordering operator<=>(const OVRDateRange& a, const OVRDateRange& b);
bool operator==(const OVRDateRange& a, const OVRDateRange& b);

class OVRRationalNumber final : public OVRValue {
 public:
  // An exact number from a decimal text; throws like RationalNumber.
  explicit OVRRationalNumber(std::string_view decimal);
  OVRRationalNumber(RationalNumber value, bool invalid, bool mayBeLarger, bool mayBeSmaller, bool empty);
  OVRRationalNumber(std::int32_t value, bool invalid, bool mayBeLarger, bool mayBeSmaller, bool empty);
  // What a field holds. An empty field is 0 and may be larger; smaller only where its format admits a minus
  // sign, which the caller says. Throws like RationalNumber for a text that is no number.
  OVRRationalNumber(const OVRString& text, bool mayBeNegative);

  bool isInvalid() const override { return invalid_; }
  bool isUncertain() const override { return mayBeLarger_ || mayBeSmaller_; }
  bool hasValue() const override { return !empty_; }
  const RationalNumber& value() const { return value_; }
  bool mayBeLarger() const { return mayBeLarger_; }  // the true value, compared with value()
  bool mayBeSmaller() const { return mayBeSmaller_; }

  // An operand or result without defined value makes a NaN number, which no comparison holds for.
  OVRRationalNumber add(const OVRRationalNumber& b) const;
  OVRRationalNumber subtract(const OVRRationalNumber& b) const;
  OVRRationalNumber multiply(const OVRRationalNumber& b) const;
  OVRRationalNumber divide(const OVRRationalNumber& b) const;
  OVRRationalNumber abs() const;
  OVRRationalNumber reciprocal() const;
  OVRRationalNumber power(const OVRRationalNumber& exponent) const;
  OVRRationalNumber roundToDecimals(std::uint32_t decimals, Rounding mode) const;
  static OVRRationalNumber max(const OVRRationalNumber& a, const OVRRationalNumber& b);
  static OVRRationalNumber min(const OVRRationalNumber& a, const OVRRationalNumber& b);

  // Compare the exact values; flags don't count (with flags: compareNumberValues).
  friend std::partial_ordering operator<=>(const OVRRationalNumber& a, const OVRRationalNumber& b) {
    return a.value_ <=> b.value_;
  }
  friend bool operator==(const OVRRationalNumber& a, const OVRRationalNumber& b) {
    return a.value_ == b.value_;
  }
  friend bool operator!=(const OVRRationalNumber& a, const OVRRationalNumber& b) {
    return a.value_ != b.value_;
  }

 private:
  RationalNumber value_;
  bool invalid_;
  bool mayBeLarger_;
  bool mayBeSmaller_;
  bool empty_;
};

// Shared values, made on first use and never changed. "empty" and "uncertain" stand for a field without
// content, "invalid" for one with a formal error, "no" for a result that does not exist.
const OVRString& emptyString();
const OVRString& invalidString();
const OVRRationalNumber& emptyNumber();
const OVRRationalNumber& invalidNumber();
const OVRRationalNumber& nanNumber();
const OVRDate& invalidDate();
const OVRDate& uncertainDate();
const OVRDate& noDate();
const OVRDateRange& invalidDateRange();
const OVRDateRange& uncertainDateRange();
const OVRDateRange& noDateRange();

}  // namespace ostralrules_54_0
