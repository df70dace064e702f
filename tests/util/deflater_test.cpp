/*
 * Tests the Deflater, which turns input given in pieces into one gzip stream, and unpacks the
 * result with zlib as a check. A caller sets input and calls deflate until the state asks for
 * more, then calls finish and goes on until kFinished. drain is that loop with a small buffer. The
 * last test compares upperBoundOfRest with what really follows, at each step of the way.
 */
#include "util/deflater.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <random>
#include <stdexcept>
#include <string>
#include <vector>

namespace zolt::common::zip {
namespace {

// The fixed seed gives the same bytes in each run, so a failure can be repeated.
std::string randomBytes(std::size_t length) {
  std::mt19937 random(1);
  std::string bytes(length, '\0');
  for (char& byte : bytes) byte = static_cast<char>(random());
  return bytes;
}

std::string gunzip(std::string compressed, std::size_t length) {
  // One byte more than expected gives room for an overlong result to show itself.
  std::string text(length + 1, '\0');
  z_stream stream{};
  // 15 is the largest window, and the added 16 makes zlib accept only the gzip format.
  inflateInit2(&stream, 15 + 16);
  stream.next_in = reinterpret_cast<Bytef*>(compressed.data());
  stream.avail_in = static_cast<uInt>(compressed.size());
  stream.next_out = reinterpret_cast<Bytef*>(text.data());
  stream.avail_out = static_cast<uInt>(text.size());
  const int code = inflate(&stream, Z_FINISH);
  text.resize(stream.total_out);
  inflateEnd(&stream);
  // Input left over counts as broken too, so a second stream behind the first would be noticed.
  return code == Z_STREAM_END && stream.avail_in == 0 ? text : "broken stream";
}

// All that there is to write at the moment, through a buffer that is small for it.
std::string drain(Deflater& deflater) {
  // Once this returns with kNeedsInput, only setInput or finish can bring the stream further.
  std::string compressed;
  std::array<char, 1000> buffer;
  while (deflater.getState() != Deflater::State::kFinished &&
         deflater.getState() != Deflater::State::kNeedsInput)
    compressed.append(buffer.data(), deflater.deflate(buffer));
  return compressed;
}

TEST(Deflater, WritesOneGzipStreamForAllInput) {
  const std::string first = randomBytes(50'000);
  const std::string second(200'000, 'x');
  Deflater deflater(9);
  deflater.setInput(first);
  std::string compressed = drain(deflater);
  EXPECT_EQ(deflater.getState(), Deflater::State::kNeedsInput);
  deflater.setInput(second);
  deflater.finish();
  compressed += drain(deflater);
  EXPECT_EQ(gunzip(compressed, 250'000), first + second);
  // The random bytes hardly shrink, so nearly all of the limit is theirs. The 200,000 equal ones
  // must fit into the rest.
  EXPECT_LT(compressed.size(), 51'000U);
}

TEST(Deflater, KeepsItsStateWhereNothingCanBeDone) {
  std::array<char, 100> buffer;
  Deflater deflater(9);
  EXPECT_EQ(deflater.deflate(buffer), 0U);
  EXPECT_EQ(deflater.getState(), Deflater::State::kNeedsInput);
  deflater.finish();
  // Without room for output not even finish can complete the stream, so it stays kFinishing.
  EXPECT_EQ(deflater.deflate({}), 0U);
  EXPECT_EQ(deflater.getState(), Deflater::State::kFinishing);
  // These are 10 bytes of header, 2 for an empty block and 8 for checksum and length.
  EXPECT_EQ(deflater.deflate(buffer), 20U);  // a gzip stream without content
  EXPECT_EQ(deflater.getState(), Deflater::State::kFinished);
  EXPECT_THROW(deflater.deflate(buffer), std::runtime_error);
}

// Long matches let the library hold back the most input, and random bytes behind them can't get any smaller.
TEST(Deflater, KnowsHowMuchCanStillFollow) {
  const std::string noise = randomBytes(3'000'000);
  // The last text repeats its beginning, but three million bytes later, far beyond the 32 KB that
  // deflate can look back.
  const std::string texts[] = {"", noise, std::string(6'000'000, 'x') + noise,
                               noise + noise.substr(0, 9'999)};
  for (const std::string& text : texts) {
    Deflater deflater(9);
    deflater.setInput(text);
    deflater.finish();
    // The bound must also be tight enough to be of use, not only high enough.
    EXPECT_LE(deflater.upperBoundOfRest(), text.size() + text.size() / 1000 + 300'000);
    std::array<char, 1000> buffer;
    std::uint64_t written = 0;
    std::vector<std::uint64_t> ends;  // of the stream, at the latest
    // The body runs before deflate in the loop's step, so each entry is the forecast made before
    // that call. The empty text starts as kFinishing and so leaves at least one entry.
    for (; deflater.getState() != Deflater::State::kFinished; written += deflater.deflate(buffer))
      ends.push_back(written + deflater.upperBoundOfRest());
    // If the smallest forecast covers the final size, they all do.
    EXPECT_LE(written, *std::ranges::min_element(ends)) << text.size();
    EXPECT_EQ(deflater.upperBoundOfRest(), 0U);
  }
}

}  // namespace
}  // namespace zolt::common::zip
