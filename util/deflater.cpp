#include "util/deflater.h"

#include <zlib.h>

#include <algorithm>
#include <limits>
#include <new>
#include <stdexcept>

#include "util/exceptions.h"

namespace zolt::common::zip {
namespace {

[[noreturn]] void throwError(int code, const z_stream& stream) {
  if (code == Z_MEM_ERROR) throw std::bad_alloc();
  throw exception::ZLibException(code, stream.msg);
}

// The library counts bytes in fewer bits than we do: what is longer goes through it in pieces.
uInt pieceLength(std::size_t length) {
  return static_cast<uInt>(std::min<std::size_t>(length, std::numeric_limits<uInt>::max()));
}

}  // namespace

struct Deflater::Stream : z_stream {
  explicit Stream(int level) : z_stream() {
    constexpr int kWindowBitsWithGzipHeader = 15 + 16;
    constexpr int kMemoryLevel = 8;
    const int code =
        deflateInit2(this, level, Z_DEFLATED, kWindowBitsWithGzipHeader, kMemoryLevel, Z_DEFAULT_STRATEGY);
    if (code != Z_OK) throwError(code, *this);
  }
  ~Stream() { deflateEnd(this); }
  Stream(const Stream&) = delete;
  Stream& operator=(const Stream&) = delete;
};

Deflater::Deflater(int level) : stream_(std::make_unique<Stream>(level)) {}

Deflater::~Deflater() = default;

void Deflater::setInput(std::string_view bytes) {
  input_ = bytes;
  stream_->avail_in = 0;
  state_ = State::kInputAvailable;
}

void Deflater::finish() { state_ = State::kFinishing; }

std::size_t Deflater::deflate(std::span<char> output) {
  if (state_ == State::kFinished) {
    throw std::runtime_error("Aufruf von Deflate nicht möglich, wenn Deflater in Status DEFLATER_FINISHED");
  }
  if (state_ == State::kNeedsInput) return 0;

  std::size_t written = 0;
  while (written < output.size()) {
    if (stream_->avail_in == 0) {
      stream_->next_in = reinterpret_cast<Bytef*>(const_cast<char*>(input_.data()));
      stream_->avail_in = pieceLength(input_.size());
      input_.remove_prefix(stream_->avail_in);
    }
    const uInt space = pieceLength(output.size() - written);
    stream_->next_out = reinterpret_cast<Bytef*>(output.data() + written);
    stream_->avail_out = space;
    const bool lastPiece = state_ == State::kFinishing && input_.empty();
    const int code = ::deflate(stream_.get(), lastPiece ? Z_FINISH : Z_NO_FLUSH);
    written += space - stream_->avail_out;

    if (code == Z_STREAM_END) {
      state_ = State::kFinished;
      break;
    }
    if (code == Z_BUF_ERROR && stream_->avail_in == 0) {  // all input is used up
      if (written == 0) state_ = State::kNeedsInput;
      break;
    }
    if (code != Z_OK) throwError(code, *stream_);
  }
  return written;
}

std::uint64_t Deflater::upperBoundOfRest() const {
  if (state_ == State::kFinished) return 0;
  // Input that the library has taken, and output that it has made, but not handed out: at most 64 KB each for
  // the window, for the block that it works on, and for its buffer.
  constexpr std::uint64_t kHeldBack = 256 * 1024;
  return kHeldBack + deflateBound(stream_.get(), stream_->avail_in + input_.size());
}

}  // namespace zolt::common::zip
