// Ends the print of a block.
#pragma once

#include <exception>
#include <string>

#include "host/zoltapi/export.h"

namespace zolt::print2 {

class ZOLT_API PrintException : public std::exception {
 public:
  // `source` and `line` name the place in the code that gives up.
  PrintException(std::string message, std::string source, int line);
  ~PrintException() override;

  const std::string& getMessage() const { return message_; }
  const std::string& getSource() const { return source_; }
  int getLine() const { return line_; }
  const char* what() const noexcept override;

 private:
  std::string message_;
  std::string source_;
  int line_;
};

}  // namespace zolt::print2
