#include "util/replace_file.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "tests/temporary_folder.h"

namespace zolt::util {
namespace {

namespace fs = std::filesystem;

TEST(ReplaceFile, GivesNoContentToWhomTheOldFileIsClosed) {
  const TemporaryFolder folder;
  const fs::path path = folder.path / "a";
  std::ofstream(path) << "old";
  fs::permissions(path, fs::perms::owner_read | fs::perms::owner_write);

  const int events = inotify_init1(IN_NONBLOCK);
  inotify_add_watch(events, folder.path.c_str(), IN_MODIFY | IN_ATTRIB);
  replaceFile(path, "new");
  alignas(inotify_event) char buffer[4096];
  const ssize_t size = read(events, buffer, sizeof buffer);
  close(events);
  bool written = false;
  for (ssize_t at = 0; at < size;) {
    const auto& event = reinterpret_cast<const inotify_event&>(buffer[at]);
    EXPECT_FALSE(written && event.mask & IN_ATTRIB) << "the permissions came after the content";
    written = written || event.mask & IN_MODIFY;
    at += static_cast<ssize_t>(sizeof event + event.len);
  }
  EXPECT_TRUE(written);
  EXPECT_EQ(fs::status(path).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST(ReplaceFile, FollowsLinksAlsoToAFileThatDoesNotExistYet) {
  const TemporaryFolder folder;
  fs::create_directory(folder.path / "b");
  fs::create_symlink("b/link", folder.path / "a");
  fs::create_symlink("../file", folder.path / "b/link");
  for (const std::string content : {"new", "newer"}) {
    replaceFile(folder.path / "a", content);
    EXPECT_TRUE(fs::is_symlink(folder.path / "a") && fs::is_symlink(folder.path / "b/link"));
    std::string found;
    std::ifstream(folder.path / "file") >> found;
    EXPECT_EQ(found, content);
  }
}

TEST(ReplaceFile, SaysWhyNothingWasWritten) {
  const TemporaryFolder folder;
  std::ofstream(folder.path / "file") << "old";
  fs::create_symlink("circle", folder.path / "circle");
  const struct {
    fs::path path;
    const char* reason;
  } cases[] = {
      {"", "Der Dateiname ist leer"},
      {folder.path, "Dort steht etwas anderes als eine Datei"},
      {folder.path / "missing/a", "Den Ordner gibt es nicht"},
      {folder.path / "file/a", "Der Pfad führt durch eine Datei"},
      {folder.path / "circle", "Der Verweis führt nirgendwohin"},
      {folder.path / std::string(300, 'a'), "Der Name ist zu lang"},
  };
  for (const auto& c : cases) {
    try {
      replaceFile(c.path, "new");
      ADD_FAILURE() << c.path;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), c.reason);
    }
  }
  EXPECT_EQ(std::distance(fs::directory_iterator(folder.path), {}), 2);
}

TEST(ReplaceFile, RemovesOnlyItsOwnLeftovers) {
  const TemporaryFolder folder;
  const std::set<std::string> others = {"a", ".zolt-neu-a1", ".neu-1", "zolt-neu-1"};
  for (const std::string& name : others) std::ofstream(folder.path / name) << name;
  std::ofstream(folder.path / ".zolt-neu-4294967295") << "half";
  std::ofstream(temporaryNameFor(folder.path / std::string(200, 'a')));
  const int busy = open((folder.path / ".zolt-neu-1").c_str(), O_WRONLY | O_CREAT, 0600);
  ASSERT_EQ(flock(busy, LOCK_EX), 0);
  removeLeftovers(folder.path / "b");

  std::set<std::string> left;
  for (const auto& entry : fs::directory_iterator(folder.path)) left.insert(entry.path().filename());
  std::set<std::string> expected = others;
  expected.insert(".zolt-neu-1");
  EXPECT_EQ(left, expected);
  close(busy);
  removeLeftovers(folder.path / "b");
  EXPECT_FALSE(fs::exists(folder.path / ".zolt-neu-1"));
}

}  // namespace
}  // namespace zolt::util
