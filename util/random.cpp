#include "util/random.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <ctime>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "util/dates.h"
#include "util/md5.h"
#include "util/platform.h"

namespace zolt::util {

namespace {

constexpr std::string_view kAlphabet = "123456789ABCDEFGHIJKLMNPQRSTUVWXYZ";

bool endsWithAny(std::string_view text, const std::set<std::string>& endings) {
  return std::ranges::any_of(
      endings, [&](const std::string& ending) { return !ending.empty() && text.ends_with(ending); });
}

}  // namespace

std::uint64_t randomSeed() {
  struct {
    std::int64_t milliseconds = ZoltDate().totalMilliseconds();
    std::int32_t processId = platform::processId();
    std::int32_t processorTime = static_cast<std::int32_t>(std::clock());
  } source;
  const auto bytes = std::bit_cast<std::array<char, sizeof source>>(source);
  digest::MD5 md5;
  md5.update({bytes.data(), bytes.size()});
  std::uint64_t seed;
  std::memcpy(&seed, md5.digest().data(), sizeof seed);
  return seed;
}

std::string randomString(RandomGenerator& generator, std::size_t length,
                         const std::set<std::string>& forbidden) {
  std::size_t longest = 1;
  for (const std::string& text : forbidden) longest = std::max(longest, text.size());

  // Where no character can follow, the last one is taken back and that end not tried again. An end is what
  // decides on all that may follow: the length, and as many characters as can begin a forbidden text.
  std::set<std::pair<std::size_t, std::string>> deadEnds;
  std::string result;
  const auto end = [&] {
    return std::pair(result.size(), result.substr(result.size() - std::min(result.size(), longest - 1)));
  };
  while (result.size() < length) {
    std::string candidates;
    for (const char character : kAlphabet) {
      result += character;
      if (!endsWithAny(result, forbidden) && !deadEnds.contains(end())) candidates += character;
      result.pop_back();
    }
    if (!candidates.empty()) {
      result += candidates[std::uniform_int_distribution<std::size_t>(0, candidates.size() - 1)(generator)];
    } else if (!result.empty()) {
      deadEnds.insert(end());
      result.pop_back();
    } else {
      throw std::invalid_argument("Zufallstext angefordert, den die verbotenen Texte ausschliessen");
    }
  }
  return result;
}

std::int32_t randomInt(RandomGenerator& generator, std::int32_t minimum, std::int32_t maximum) {
  if (minimum >= maximum) {
    throw std::range_error("Zufallszahl im ungueltigen Intervall angefordert: min ist nicht kleiner max");
  }
  return std::uniform_int_distribution<std::int32_t>(minimum, maximum - 1)(generator);
}

std::int32_t randomNonNegative(RandomGenerator& generator) {
  return static_cast<std::int32_t>(generator() >> 1);
}

}  // namespace zolt::util
