// The command line, read and checked.
#pragma once

#include <optional>
#include <ostream>
#include <stdexcept>
#include <string>
#include <vector>

#include "host/program/check.h"
#include "host/program/print.h"
#include "host/zoltapi/logger.h"

namespace zolt::program {

struct Arguments {
  std::string command;  // "check", "print", "list", "info", "select" or "schema"
  std::vector<std::string> files;
  CheckOptions check;
  PrintOptions print;
  plugin2::iface::LogLevel logLevel = plugin2::iface::LogLevel::kError;
  std::string datenart;
  std::string feld;
  std::string schemaUri;
};

// A call that the program does not understand, in one German sentence.
class WrongUsage : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Nothing when only help was asked for, which then stands on `help`. Throws WrongUsage.
std::optional<Arguments> parseArguments(int argc, const char* const* argv, std::ostream& help);

}  // namespace zolt::program
