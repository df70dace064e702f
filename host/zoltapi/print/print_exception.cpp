/*
 * Carries a message and the place that gave up; the pointer from what() belongs to message_ and
 * must not outlive the exception.
 */
#include "host/zoltapi/print/print_exception.h"

#include <utility>

namespace zolt::print2 {

PrintException::PrintException(std::string message, std::string source, int line)
    : message_(std::move(message)), source_(std::move(source)), line_(line) {}

PrintException::~PrintException() = default;

const char* PrintException::what() const noexcept { return message_.c_str(); }

}  // namespace zolt::print2
