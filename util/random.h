// Random numbers and short random identifiers. Not for secrets.
#pragma once

#include <cstddef>
#include <cstdint>
#include <random>
#include <set>
#include <string>

namespace zolt::util {

// Differs from call to call by the time, the process and its processor time.
std::uint64_t randomSeed();

// For one thread: each user makes his own.
class RandomGenerator : public std::mt19937 {
 public:
  RandomGenerator() : std::mt19937(static_cast<std::uint32_t>(randomSeed())) {}
};

// Capital letters and digits without "0" and "O", free of the forbidden texts. Throws std::invalid_argument
// when these leave no text of that length.
std::string randomString(RandomGenerator& generator, std::size_t length,
                         const std::set<std::string>& forbidden = {});

// From `minimum` up to, not including, `maximum`. Throws std::range_error when there is nothing between.
std::int32_t randomInt(RandomGenerator& generator, std::int32_t minimum, std::int32_t maximum);
std::int32_t randomNonNegative(RandomGenerator& generator);

}  // namespace zolt::util
