// Paths of files and directories as texts.
#pragma once

#include <cstddef>
#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

#include "util/platform.h"

namespace zolt::util {

// One text in the code page of the file functions, with the platform's separator ('/' below). Whatever enters
// has its slashes turned into that separator; beyond that nothing is normalised, and comparison is exact.
//
// A colon counts only behind a leading drive letter. Taking paths apart and putting them together never
// fails; the functions that ask the file system throw exception::ZoltException.
class FilePath {
 public:
  enum class Kind {
    kDevice = 0,  // //?/... or //./...
    kUnc = 1,     // //server/...
    kDrive = 2,   // C:/...
    kOther = 3,
  };
  enum class FileType { kMissing = 0, kFile = 2, kDirectory = 3 };  // kFile: whatever is no directory
  enum class WellKnown { kTempDirectory = 0, kCurrentDirectory = 1 };

  struct Parts {
    std::string directory;  // without separator at its end, unless it is a root: "C:/dir" and "C:/"
    std::string stem;       // "." when the path ends with a separator
    std::string extension;  // with its dot
  };

  FilePath() = default;
  // Implicit, so that every function that takes a path takes texts as well.
  FilePath(std::string text);
  FilePath(std::string_view text) : FilePath(std::string(text)) {}
  FilePath(const char* text) : FilePath(std::string(text ? text : "")) {}
  explicit FilePath(WellKnown directory);

  const std::string& str() const { return text_; }
  const std::string& native() const { return text_; }
  const char* c_str() const { return text_.c_str(); }

  friend bool operator==(const FilePath& a, const FilePath& b) { return a.text_ == b.text_; }
  friend std::ostream& operator<<(std::ostream& out, const FilePath& path);

  // appendText() joins the bare texts. appendComponent() puts one separator between them, unless there is one
  // or either side is empty. The operators do the same on a copy.
  FilePath& appendText(const FilePath& text);
  FilePath& appendText(char character);
  FilePath& appendComponent(const FilePath& component);
  friend FilePath operator+(FilePath path, const FilePath& text) { return path.appendText(text); }
  friend FilePath operator/(FilePath path, const FilePath& component) {
    return path.appendComponent(component);
  }

  // "C:/d/a.b.txt" consists of "C:/d", "a.b" and ".txt"; ".profile" is all extension, ".." all stem.
  Parts split() const;
  std::string extension() const { return split().extension; }
  std::string stem() const { return split().stem; }
  std::string filename() const;

  // Drops the last component, but never the root. A separator at the end is one of its own: "a/" gives "a".
  void removeFileName();
  FilePath parentPath() const;
  // With or without its dot; an empty extension removes the present one.
  void replaceExtension(std::string_view extension);
  void makePreferred();

  // The last character of "C:/", "//server/share/" or "/"; nothing for a relative path.
  std::optional<std::size_t> rootEnd() const;
  Kind pathKind() const;
  // Any kind but kOther; where there are no drives also a path that begins with a separator.
  bool isAbsolute() const;

  static std::string withDllSuffix(std::string_view name);  // "x.so" or "x.dll"

  // Absolute, without "." and "..". The empty path gives the current directory. Need not exist.
  FilePath canonical() const;
  // The canonical path in UTF-16 behind //?/, the mark of long paths for the wide functions of Windows.
  std::u16string toWidePath() const;
  // The path in a code page; throws for a character that this lacks.
  static std::string fromWidePath(std::u16string_view path,
                                  platform::CodePage codePage = platform::kFileCodePage);

  // kMissing also for an impossible name or a missing directory on the way. Throws if access is denied.
  FileType fileType() const;
  bool exists() const { return fileType() != FileType::kMissing; }

  static FilePath currentDirectory();
  static FilePath tempDirectory();
  // Empty when the system does not tell.
  static FilePath executablePath();
  // The program or library that holds the address; without one, the module that this code belongs to.
  static FilePath modulePath(const void* address = nullptr);
  static FilePath moduleDirectory(const void* address = nullptr);

 private:
  std::string text_;
};

}  // namespace zolt::util
