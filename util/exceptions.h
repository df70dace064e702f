// Failures that carry a number besides their text.
#pragma once

#include <cstdint>
#include <exception>
#include <stdexcept>
#include <string>
#include <utility>

#include "util/return_codes.h"

namespace zolt::exception {

// A failure that the host hears about: one of its result codes and a German message.
class ZoltException : public std::exception {
 public:
  ZoltException(std::int32_t errorCode, std::string message)
      : errorCode_(errorCode), message_(std::move(message)) {}
  // A null message is an empty one.
  ZoltException(std::int32_t errorCode, const char* message)
      : ZoltException(errorCode, std::string(message ? message : "")) {}
  explicit ZoltException(std::string message)
      : ZoltException(util::ZOLT_GLOBAL_UNKNOWN, std::move(message)) {}
  explicit ZoltException(const char* message) : ZoltException(util::ZOLT_GLOBAL_UNKNOWN, message) {}

  std::int32_t getErrorCode() const { return errorCode_; }
  const std::string& getMessage() const { return message_; }
  const char* what() const noexcept override { return message_.c_str(); }

 private:
  std::int32_t errorCode_;
  std::string message_;
};

// An error of the compression library, with its own code and text.
class ZLibException : public std::runtime_error {
 public:
  // The library sets no text for some errors: null is taken as empty.
  ZLibException(std::int32_t returnCode, const char* message)
      : std::runtime_error(message ? message : ""), returnCode_(returnCode) {}

  std::int32_t getReturnCode() const { return returnCode_; }

 private:
  std::int32_t returnCode_;
};

}  // namespace zolt::exception
