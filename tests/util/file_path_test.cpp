/*
 * Checks FilePath as pure text and against a real disk, and then the time zone functions of the
 * platform layer. The text tests run tables through splitting, joining, classifying and code page
 * conversion. Tests on FilePathOnDisk work inside a temporary current directory, because relative
 * paths depend on it. Expected errors go through `failure`, which turns an exception into its code
 * so that it can be compared like a value.
 */
#include "util/file_path.h"

#include <dlfcn.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>

#include "tests/temporary_folder.h"
#include "util/exceptions.h"

namespace zolt::util {
namespace {

namespace fs = std::filesystem;

// The code of the failure, 0 for none.
template <typename Action>
int failure(Action action) {
  try {
    action();
    return ZOLT_OK;
  } catch (const exception::ZoltException& error) {
    return error.getErrorCode();
  }
}

// A folder of its own in which the test works, gone afterwards.
class FilePathOnDisk : public testing::Test {
 protected:
  // The members are initialised before this body runs, so `before_` still holds the old directory
  // when the current one changes.
  FilePathOnDisk() { fs::current_path(folder_); }
  // Leaves the folder before the members are destroyed, so the process no longer stands in it when
  // `temporary_` goes and the next test finds the old directory.
  ~FilePathOnDisk() override { fs::current_path(before_); }

  // The order of these three members matters: `folder_` reads `temporary_`, which must therefore
  // be declared first.
  const fs::path before_ = fs::current_path();
  const TemporaryFolder temporary_;
  const fs::path folder_ = temporary_.path;
};

// Directory and parent mostly agree but differ at a share: "//srv/share" splits into "//srv" and
// "share", yet is its own parent because a root has none above it. A trailing slash counts as a
// component ".", so "a/" has the stem ".". Only the last dot begins an extension, as in "a.b" and
// ".c".
TEST(FilePath, TakesPathsApart) {
  const struct {
    const char* path;
    const char* directory;
    const char* stem;
    const char* extension;
    const char* parent;
  } cases[] = {
      {"", "", "", "", ""},
      {"a", "", "a", "", ""},
      {"a/b", "a", "b", "", "a"},
      {"a/", "a", ".", "", "a"},
      {"/x", "/", "x", "", "/"},
      {"/", "/", "", "", "/"},
      {"/home/a.b.c", "/home", "a.b", ".c", "/home"},
      {"dir.d/x", "dir.d", "x", "", "dir.d"},
      {"a/.profile", "a", "", ".profile", "a"},
      {"a/..", "a", "..", "", "a"},
      {"end.", "", "end", ".", ""},
      {"Stand 12:30.pdf", "", "Stand 12:30", ".pdf", ""},
      {"C:/a/b.txt", "C:/a", "b", ".txt", "C:/a"},
      {"C:/x", "C:/", "x", "", "C:/"},
      {"C:/", "C:/", "", "", "C:/"},
      {"C:/dir/", "C:/dir", ".", "", "C:/dir"},
      {"C:x", "C:", "x", "", "C:"},
      {"//srv/share/f", "//srv/share", "f", "", "//srv/share/"},
      {"//srv/share", "//srv", "share", "", "//srv/share"},
      {"//?/C:/f.txt", "//?/C:/", "f", ".txt", "//?/C:/"},
  };
  for (const auto& c : cases) {
    const FilePath path = c.path;
    const FilePath::Parts parts = path.split();
    EXPECT_EQ(parts.directory, c.directory) << c.path;
    EXPECT_EQ(parts.stem, c.stem) << c.path;
    EXPECT_EQ(parts.extension, c.extension) << c.path;
    EXPECT_EQ(path.parentPath(), c.parent) << c.path;
  }
}

TEST(FilePath, KnowsKindsAndRoots) {
  // Stands for an empty optional, so that rows without a root end can be compared as plain
  // numbers.
  constexpr std::size_t kNone = std::string::npos;
  const struct {
    const char* path;
    FilePath::Kind kind;
    // Index of the slash that closes the root: in "//srv/share/x" the root takes 0 to 10 and the
    // slash is 11. Without that slash it is the last character, 10.
    std::size_t rootEnd;
    bool absolute;
  } cases[] = {
      {"//?/C:/x", FilePath::Kind::kDevice, 6, true},  {"//srv/share/x", FilePath::Kind::kUnc, 11, true},
      {"//srv/share", FilePath::Kind::kUnc, 10, true}, {"//srv", FilePath::Kind::kUnc, kNone, true},
      {"c:/x", FilePath::Kind::kDrive, 2, true},       {"1:/x", FilePath::Kind::kOther, kNone, false},
      {"C:x", FilePath::Kind::kOther, kNone, false},   {"/x", FilePath::Kind::kOther, 0, true},
      {"x/y", FilePath::Kind::kOther, kNone, false},
  };
  for (const auto& c : cases) {
    const FilePath path = c.path;
    EXPECT_EQ(path.pathKind(), c.kind) << c.path;
    EXPECT_EQ(path.rootEnd().value_or(kNone), c.rootEnd) << c.path;
    EXPECT_EQ(path.isAbsolute(), c.absolute) << c.path;
  }
}

TEST(FilePath, JoinsComponentsWithOneSeparator) {
  const struct {
    const char* left;
    const char* right;
    const char* joined;
  } cases[] = {{"a", "b", "a/b"}, {"a/", "b", "a/b"}, {"a", "/b", "a/b"}, {"", "b", "b"}, {"a", "", "a"}};
  for (const auto& c : cases) EXPECT_EQ(FilePath(c.left) / c.right, c.joined) << c.left << " and " << c.right;

  FilePath path = "a";
  // The argument is the object being changed, so appending must cope with its source growing under
  // it.
  EXPECT_EQ(path.appendComponent(path), "a/a");
}

// A dot in a directory name is no extension, so "dir.d/x" gains one. The component ".." has none
// either: its two dots stay and ".pdf" follows, which makes three.
TEST(FilePath, ReplacesTheExtensionOfTheLastComponentOnly) {
  const struct {
    const char* path;
    const char* extension;
    const char* replaced;
  } cases[] = {
      {"x.txt", "pdf", "x.pdf"}, {"x.txt", ".pdf", "x.pdf"},         {"x.txt", "", "x"},
      {"x", "pdf", "x.pdf"},     {"dir.d/x", ".pdf", "dir.d/x.pdf"}, {"a/..", "pdf", "a/...pdf"},
  };
  for (const auto& c : cases) {
    FilePath path = c.path;
    path.replaceExtension(c.extension);
    EXPECT_EQ(path, c.replaced) << c.path << " with " << c.extension;
  }
}

TEST(FilePath, ConvertsBetweenCodePages) {
  // A path from the root gets "//?/" put before it and keeps its own slash, hence the double one;
  // a share path stays as it is.
  EXPECT_EQ(FilePath("/a/M\u00FCll\U0001F600").toWidePath(), u"//?//a/M\u00FCll\U0001F600");
  EXPECT_EQ(FilePath("//srv/share/x").toWidePath(), u"//srv/share/x");
  // The byte FC alone is no valid UTF-8.
  EXPECT_EQ(failure([] { FilePath("/a/\xFC").toWidePath(); }), ZOLT_GLOBAL_UNKNOWN);

  using platform::CodePage;
  EXPECT_EQ(FilePath::fromWidePath(u"M\u00FCll\U0001F600", CodePage::kUtf8), "M\u00FCll\U0001F600");
  EXPECT_EQ(FilePath::fromWidePath(u"\u20AC \u00FC \u0178", CodePage::kWindows1252), "\x80 \xFC \x9F");
  EXPECT_EQ(platform::toWide("\x80 \xFC \x9F", CodePage::kWindows1252), u"\u20AC \u00FC \u0178");
  // U+0141 has no place in Windows-1252, and this call throws instead of substituting.
  EXPECT_EQ(failure([] { FilePath::fromWidePath(u"\u0141", CodePage::kWindows1252); }),
            ZOLT_GLOBAL_DATEI_NICHT_GEFUNDEN);

  // One substitute for a whole character, and nothing lost behind half of one.
  const platform::NarrowText narrow = platform::fromWide(
      u"\u0141\U0001F600b\xD83D"
      u"c",
      CodePage::kWindows1252, '_');
  // The letter, the emoji made of two units and the lone half each give one '_', while b and c
  // survive. The literal is split before the c because it would otherwise be read as another hex
  // digit of the escape.
  EXPECT_EQ(narrow.text, "__b_c");
  EXPECT_FALSE(narrow.complete);
}

// Relative paths are completed with the current directory, and ".." stops at the root:
// "/a/../../b" gives "/b", and a share keeps both its names. A trailing slash survives.
TEST_F(FilePathOnDisk, MakesPathsCanonical) {
  const std::string here = folder_.string();
  const struct {
    std::string path;
    std::string canonical;
  } cases[] = {
      {"", here},
      {"x/./y/../z", here + "/x/z"},
      {"..", folder_.parent_path().string()},
      {"x/", here + "/x/"},
      {"/a/../../b", "/b"},
      {"C:/a/../../b", "C:/b"},
      {"//srv/share/../x", "//srv/share/x"},
  };
  for (const auto& c : cases) EXPECT_EQ(FilePath(c.path).canonical(), c.canonical) << c.path;
  EXPECT_EQ(failure([] { FilePath(std::string(40000, 'x')).canonical(); }),
            ZOLT_GLOBAL_DATEIZUGRIFF_VERWEIGERT);
}

TEST_F(FilePathOnDisk, FailsWithoutCurrentDirectory) {
  // Linux lets a process remove the directory it stands in; asking for the current directory fails
  // from then on. The two calls report this with different codes.
  fs::remove(folder_);
  EXPECT_EQ(failure([] { FilePath::currentDirectory(); }), ZOLT_GLOBAL_DATEI_NICHT_GEFUNDEN);
  EXPECT_EQ(failure([] { FilePath("x").canonical(); }), ZOLT_GLOBAL_DATEIZUGRIFF_VERWEIGERT);
}

TEST_F(FilePathOnDisk, TellsFilesFromDirectories) {
  std::ofstream("file") << "x";
  // The link points at itself, so resolving it never ends at a file. That is an error, not a
  // missing file.
  fs::create_symlink("loop", "loop");

  EXPECT_EQ(FilePath("file").fileType(), FilePath::FileType::kFile);
  EXPECT_EQ(FilePath(".").fileType(), FilePath::FileType::kDirectory);
  // Missing for different reasons: an empty name, no such folder, a file used as a folder, and a
  // name beyond the system's limit. None of them may throw.
  for (const std::string& missing :
       {std::string(), std::string("none/x"), std::string("file/x"), std::string(100000, 'x')}) {
    EXPECT_FALSE(FilePath(missing).exists()) << missing.substr(0, 10);
  }
  EXPECT_EQ(failure([] { FilePath("loop").fileType(); }), ZOLT_GLOBAL_DATEIZUGRIFF_VERWEIGERT);
}

TEST(FilePath, FindsProgramAndModules) {
  const FilePath program = FilePath::executablePath();
  // Ties the test to the name of its binary; renaming the target breaks it.
  EXPECT_EQ(program.stem(), "util_tests");
  EXPECT_TRUE(program.exists());
  EXPECT_EQ(FilePath::modulePath(), program);
  EXPECT_EQ(FilePath::moduleDirectory(), program.parentPath());

  // Any address inside a library identifies it. This function belongs to glibc, so the expected
  // file is the C library.
  const FilePath library = FilePath::modulePath(dlsym(RTLD_DEFAULT, "gnu_get_libc_version"));
  EXPECT_EQ(library.filename().substr(0, 5), "libc.");
  EXPECT_TRUE(library.isAbsolute());
  const int onTheStack = 0;
  // A stack address lies in no module, which gives an empty path and no exception.
  EXPECT_EQ(FilePath::modulePath(&onTheStack), "");
}

TEST(Platform, TellsTheLocalZone) {
  const char* set = std::getenv("TZ");
  // Copied, because setenv may invalidate the text that getenv points to. `set` itself later
  // serves only to tell unset from empty.
  const std::string before = set ? set : "";
  const auto use = [](const char* zone) {
    zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
    tzset();
  };

  // POSIX writes offsets as hours west of Greenwich, so CET-1 lies one hour east and gives -60,
  // and EST5 gives 5 * 60 = 300. In July summer time adds another hour, so 12:00 becomes 14:00.
  use("CET-1CEST,M3.5.0,M10.5.0/3");
  EXPECT_EQ(platform::localTimeZone().minutesWest, -60);
  EXPECT_TRUE(platform::localTimeZone().daylightSavingTime);
  EXPECT_EQ(platform::localTime(1719835200).tm_hour, 14);  // 1 July 2024, 12:00 in UTC
  use("EST5");
  EXPECT_EQ(platform::localTimeZone().minutesWest, 300);
  EXPECT_FALSE(platform::localTimeZone().daylightSavingTime);

  // A null zone removes the variable, so a TZ that was unset does not come back as an empty one.
  use(set ? before.c_str() : nullptr);
}

}  // namespace
}  // namespace zolt::util
