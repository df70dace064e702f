#include "util/file_path.h"

#include <algorithm>
#include <filesystem>
#include <ostream>
#include <system_error>
#include <utility>

#include "util/exceptions.h"
#include "util/text.h"

namespace zolt::util {

namespace {

namespace fs = std::filesystem;
using exception::ZoltException;

constexpr char kSeparator = platform::kPathSeparator;
constexpr std::size_t kLongestPath = 32767;  // of any Windows path

bool beginsWithDrive(std::string_view text) {
  return text.size() >= 2 && isAsciiLetter(static_cast<unsigned char>(text[0])) && text[1] == ':';
}

bool beginsWithTwoSeparators(std::string_view text) {
  return text.size() >= 2 && text[0] == kSeparator && text[1] == kSeparator;
}

std::size_t nameStart(std::string_view text) {
  const std::size_t separator = text.rfind(kSeparator);
  if (separator != std::string_view::npos) return separator + 1;
  return beginsWithDrive(text) ? 2 : 0;
}

// Where the extension of the last component starts; the end of the text when it has none.
std::size_t extensionStart(std::string_view text) {
  const std::size_t start = nameStart(text);
  const std::string_view name = text.substr(start);
  const std::size_t dot = name.rfind('.');
  return dot == std::string_view::npos || name == "." || name == ".." ? text.size() : start + dot;
}

// A directory that the system names, or the failure to do so.
FilePath systemDirectory(const fs::path& path, const std::error_code& error, const char* name) {
  if (!error) return path.string();
  throw ZoltException(ZOLT_GLOBAL_DATEI_NICHT_GEFUNDEN, "Konnte das " + std::string(name) +
                                                            " nicht ermitteln, Systemfehlercode " +
                                                            std::to_string(error.value()));
}

}  // namespace

FilePath::FilePath(std::string text) : text_(std::move(text)) { makePreferred(); }

FilePath::FilePath(WellKnown directory)
    : FilePath(directory == WellKnown::kTempDirectory ? tempDirectory() : currentDirectory()) {}

std::ostream& operator<<(std::ostream& out, const FilePath& path) { return out << path.text_; }

FilePath& FilePath::appendText(const FilePath& text) {
  text_ += text.text_;
  return *this;
}

FilePath& FilePath::appendText(char character) { return appendText(FilePath(std::string(1, character))); }

FilePath& FilePath::appendComponent(const FilePath& component) {
  const bool separated = text_.empty() || component.text_.empty() || text_.back() == kSeparator ||
                         component.text_.front() == kSeparator;
  text_ += separated ? component.text_ : kSeparator + component.text_;
  return *this;
}

FilePath::Parts FilePath::split() const {
  const std::size_t name = nameStart(text_);
  const std::size_t extension = extensionStart(text_);
  Parts parts{text_.substr(0, name), text_.substr(name, extension - name), text_.substr(extension)};

  // The share of a network path is a root, too, but is known without its separator.
  const bool isRoot = pathKind() != Kind::kUnc && rootEnd() == name - 1;
  if (!isRoot && parts.directory.ends_with(kSeparator)) parts.directory.pop_back();
  if (text_.ends_with(kSeparator) && !parts.directory.ends_with(kSeparator)) parts.stem = ".";
  return parts;
}

std::string FilePath::filename() const {
  const Parts parts = split();
  return parts.stem + parts.extension;
}

void FilePath::removeFileName() {
  std::size_t end = nameStart(text_);
  if (end > 0 && text_[end - 1] == kSeparator) --end;
  if (const auto root = rootEnd()) end = std::max(end, *root + 1);
  text_.resize(end);
}

FilePath FilePath::parentPath() const {
  FilePath parent = *this;
  parent.removeFileName();
  return parent;
}

void FilePath::replaceExtension(std::string_view extension) {
  text_.resize(extensionStart(text_));
  if (!extension.empty()) appendText(ensurePrefix(extension, "."));
}

void FilePath::makePreferred() { std::ranges::replace(text_, '/', kSeparator); }

std::optional<std::size_t> FilePath::rootEnd() const {
  if (text_.size() >= 5 && beginsWithTwoSeparators(text_)) {
    const std::size_t serverEnd = text_.find(kSeparator, 2);
    if (serverEnd == std::string::npos) return std::nullopt;
    return std::min(text_.find(kSeparator, serverEnd + 1), text_.size() - 1);
  }
  if (pathKind() == Kind::kDrive) return 2;
  if (text_.starts_with(kSeparator)) return 0;
  return std::nullopt;
}

FilePath::Kind FilePath::pathKind() const {
  if (text_.size() < 3) return Kind::kOther;
  if (beginsWithTwoSeparators(text_)) return text_[2] == '?' || text_[2] == '.' ? Kind::kDevice : Kind::kUnc;
  return beginsWithDrive(text_) && text_[2] == kSeparator ? Kind::kDrive : Kind::kOther;
}

bool FilePath::isAbsolute() const {
  constexpr bool kHasDrives = kSeparator == '\\';
  return pathKind() != Kind::kOther || (!kHasDrives && text_.starts_with(kSeparator));
}

std::string FilePath::withDllSuffix(std::string_view name) {
  return std::string(name) + platform::kDllSuffix;
}

FilePath FilePath::canonical() const {
  if (text_.empty()) return currentDirectory();
  std::error_code error;
  FilePath path = isAbsolute() ? *this : FilePath(fs::current_path(error).string()) / *this;
  if (const auto root = path.rootEnd()) {
    // Behind a separator of its own the rest cannot climb above the root.
    fs::path rest = fs::path(kSeparator + path.text_.substr(*root + 1)).lexically_normal().relative_path();
    // "a/b/.." leaves a separator that nobody wrote.
    if (!rest.has_filename() && !text_.ends_with(kSeparator)) rest = rest.parent_path();
    path.text_.replace(*root + 1, std::string::npos, rest.string());
  }
  if (!error && path.text_.size() <= kLongestPath) return path;
  throw ZoltException(ZOLT_GLOBAL_DATEIZUGRIFF_VERWEIGERT,
                      "Der Dateipfad von \"" + text_ + "\" konnte nicht kanonisiert werden");
}

std::u16string FilePath::toWidePath() const {
  FilePath path = canonical();
  if (!beginsWithTwoSeparators(path.text_)) path = "//?/" + path;
  if (auto wide = platform::toWide(path.text_, platform::kFileCodePage)) return *std::move(wide);
  throw ZoltException(ZOLT_GLOBAL_UNKNOWN,
                      "Fehler bei der Pfadkonvertierung von " + text_ + " nach UTF-16, Systemfehlercode " +
                          std::to_string(static_cast<int>(std::errc::illegal_byte_sequence)));
}

std::string FilePath::fromWidePath(std::u16string_view path, platform::CodePage codePage) {
  auto narrow = platform::fromWide(path, codePage, '?');
  if (narrow.complete) return std::move(narrow.text);
  throw ZoltException(ZOLT_GLOBAL_DATEI_NICHT_GEFUNDEN,
                      "Unicode-Pfad enthaelt Zeichen, die in der FileAPI-Codepage nicht vorhanden sind");
}

FilePath::FileType FilePath::fileType() const {
  std::error_code error;
  const fs::file_status status = fs::status(text_, error);
  if (!error) return fs::is_directory(status) ? FileType::kDirectory : FileType::kFile;
  if (status.type() == fs::file_type::not_found || error == std::errc::filename_too_long) {
    return FileType::kMissing;
  }
  throw ZoltException(ZOLT_GLOBAL_DATEIZUGRIFF_VERWEIGERT,
                      "Die Dateiattribute von " + text_ + " konnten nicht gelesen werden, Systemfehlercode " +
                          std::to_string(error.value()));
}

FilePath FilePath::currentDirectory() {
  std::error_code error;
  const fs::path path = fs::current_path(error);
  return systemDirectory(path, error, "aktuelle Arbeitsverzeichnis");
}

FilePath FilePath::tempDirectory() {
  std::error_code error;
  const fs::path path = fs::temp_directory_path(error);
  return systemDirectory(path, error, "Anwenderverzeichnis fuer temporaere Dateien");
}

FilePath FilePath::executablePath() { return platform::executablePath(); }

FilePath FilePath::modulePath(const void* address) {
  static const char kInThisModule = 0;
  return platform::modulePath(address ? address : &kInThisModule);
}

FilePath FilePath::moduleDirectory(const void* address) { return modulePath(address).parentPath(); }

}  // namespace zolt::util
