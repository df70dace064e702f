// Compresses a stream of bytes into the gzip format, piece by piece.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

namespace zolt::common::zip {

// To compress one text, and only count what comes out:
//
//   Deflater deflater(9);
//   deflater.setInput(text);
//   deflater.finish();
//   while (deflater.getState() != Deflater::State::kFinished) size += deflater.deflate(buffer);
//
// Serves one stream. Its functions throw std::bad_alloc when memory runs out and exception::ZLibException for
// every other error of the compression library.
class Deflater {
 public:
  enum class State {
    kInputAvailable,
    kNeedsInput,
    kFinishing,  // no input follows: deflate() also writes what the library has held back
    kFinished,
  };

  explicit Deflater(int level);  // 0 (none) to 9 (smallest)
  ~Deflater();
  Deflater(const Deflater&) = delete;
  Deflater& operator=(const Deflater&) = delete;

  // The next bytes, of any number, which must stay until they are used up. Takes back an earlier finish().
  void setInput(std::string_view bytes);
  void finish();

  // Fills `output` as far as there is something to write, and returns the number of bytes written. Throws
  // std::runtime_error when the stream is finished.
  std::size_t deflate(std::span<char> output);

  State getState() const { return state_; }

  // However badly the rest of the input compresses, deflate() writes no more than this for it; 0 once the
  // stream is finished.
  std::uint64_t upperBoundOfRest() const;

 private:
  struct Stream;

  std::unique_ptr<Stream> stream_;
  std::string_view input_;  // what the library has not been handed yet
  State state_ = State::kNeedsInput;
};

}  // namespace zolt::common::zip
