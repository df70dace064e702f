/*
 * Checks replaceFile, which puts new content in the place of a file by way of a new one, and
 * removeLeftovers, which clears away abandoned temporary files. Most tests ask who can read the
 * result: owner, group, mode and access list come from the old file, and where the group cannot be
 * kept, access shrinks. Others cover links, shared folders and error messages. Tests that need
 * foreign owners must start as root and are skipped otherwise; some then act as an ordinary user
 * through OrdinaryUser.
 */
#include "util/replace_file.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <linux/posix_acl.h>
#include <linux/posix_acl_xattr.h>
#include <sys/file.h>
#include <sys/inotify.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

#include "tests/temporary_folder.h"
#include "util/temporary_file.h"

namespace zolt::util {
namespace {

namespace fs = std::filesystem;

constexpr uid_t kUser = 12345;
constexpr gid_t kOtherGroup = 12346;

// Root may do everything, so he takes another role, and the folder with it. Other users stay who they are.
class OrdinaryUser {
 public:
  explicit OrdinaryUser(const fs::path& folder) {
    // Without root this fails and the user stays as he is; the destructor then changes nothing.
    if (chown(folder.c_str(), kUser, kUser) != 0) return;
    // The group goes first, because after giving up user 0 the process may no longer change it.
    // The destructor goes the other way round for the same reason.
    EXPECT_TRUE(setegid(kUser) == 0 && seteuid(kUser) == 0);
  }
  ~OrdinaryUser() { EXPECT_TRUE(seteuid(getuid()) == 0 && setegid(getgid()) == 0); }
};

void create(const fs::path& path, mode_t mode) {
  std::ofstream(path) << "old";
  // Set separately, since the mode of a file just created is cut by the umask.
  fs::permissions(path, static_cast<fs::perms>(mode));
}

struct stat statusOf(const fs::path& path) {
  struct stat status {};
  EXPECT_EQ(stat(path.c_str(), &status), 0) << path;
  return status;
}

mode_t modeOf(const fs::path& path) { return statusOf(path).st_mode & 0777; }

constexpr const char* kList = "system.posix_acl_access";

// An access list that lets in a user, and the group of the file with these permissions.
std::string listWith(__u16 ofGroup) {
  constexpr auto kNoId = static_cast<unsigned>(ACL_UNDEFINED_ID);
  const posix_acl_xattr_header header = {POSIX_ACL_XATTR_VERSION};
  // The kernel demands this order of entries. The mask caps named users and the group, and it
  // shows up as the group digit of the mode.
  const posix_acl_xattr_entry entries[] = {{ACL_USER_OBJ, 6, kNoId},
                                           {ACL_USER, 4, 7},
                                           {ACL_GROUP_OBJ, ofGroup, kNoId},
                                           {ACL_MASK, 4, kNoId},
                                           {ACL_OTHER, 0, kNoId}};
  return std::string(reinterpret_cast<const char*>(&header), sizeof header)
      .append(reinterpret_cast<const char*>(entries), sizeof entries);
}

bool setList(const fs::path& path, const std::string& list) {
  return setxattr(path.c_str(), kList, list.data(), list.size(), 0) == 0;
}

std::string listOf(const fs::path& path) {
  std::string list(100, '\0');
  // A missing list gives -1, which becomes an empty text. The 100 bytes suffice: 4 for the header
  // and 8 for each of five entries make 44.
  list.resize(std::max<ssize_t>(getxattr(path.c_str(), kList, list.data(), list.size()), 0));
  return list;
}

TEST(ReplaceFile, GivesNoContentToWhomTheOldFileIsClosed) {
  const TemporaryFolder folder;
  const fs::path path = folder.path / "a";
  std::ofstream(path) << "old";
  fs::permissions(path, fs::perms::owner_read | fs::perms::owner_write);

  // Nonblocking, so that `read` returns at once if no event came, and the test fails instead of
  // hanging.
  const int events = inotify_init1(IN_NONBLOCK);
  // Watches the folder, and so also the new file, whose name is not known beforehand.
  inotify_add_watch(events, folder.path.c_str(), IN_MODIFY | IN_ATTRIB);
  replaceFile(path, "new");
  alignas(inotify_event) char buffer[4096];
  const ssize_t size = read(events, buffer, sizeof buffer);
  close(events);
  bool written = false;
  for (ssize_t at = 0; at < size;) {
    const auto& event = reinterpret_cast<const inotify_event&>(buffer[at]);
    // A change of permissions after the first write would mean that the content lay open for a
    // moment.
    EXPECT_FALSE(written && event.mask & IN_ATTRIB) << "the permissions came after the content";
    written = written || event.mask & IN_MODIFY;
    // Each event is followed by a name of `len` bytes, so the step varies.
    at += static_cast<ssize_t>(sizeof event + event.len);
  }
  EXPECT_TRUE(written);
  EXPECT_EQ(fs::status(path).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST(ReplaceFile, HandsOnWhoMayReadTheOldFile) {
  const TemporaryFolder folder;
  const fs::path path = folder.path / "a";
  create(path, 0640);
  // May fail: without root the file keeps its owner, and the comparison of before and after still
  // holds.
  [[maybe_unused]] const int onlyRootMay = chown(path.c_str(), kUser, kOtherGroup);
  const std::string list = setList(path, listWith(0)) ? listWith(0) : "";
  const struct stat before = statusOf(path);

  replaceFile(path, "new");
  const struct stat after = statusOf(path);
  // Another inode proves that the file was replaced and not overwritten.
  EXPECT_NE(after.st_ino, before.st_ino);
  EXPECT_EQ(after.st_uid, before.st_uid);
  EXPECT_EQ(after.st_gid, before.st_gid);
  EXPECT_EQ(after.st_mode, before.st_mode);
  EXPECT_EQ(listOf(path), list);
}

// The user is not in the old group, so the new file gets another one. That group may do only what
// both the old group and everybody else could: 0664 gives 6 & 4 = 4, and 0640 gives 4 & 0 = 0.
TEST(ReplaceFile, LetsInNobodyForWantOfTheOldGroup) {
  const struct {
    mode_t old;
    mode_t expected;
  } cases[] = {{0640, 0600}, {0644, 0644}, {0664, 0644}, {0604, 0604}};
  for (const auto& c : cases) {
    const TemporaryFolder folder;
    const fs::path path = folder.path / "a";
    create(path, c.old);
    if (chown(path.c_str(), kUser, kOtherGroup) != 0) GTEST_SKIP() << "only root can give files away";
    const OrdinaryUser user(folder.path);
    replaceFile(path, "new");
    EXPECT_EQ(modeOf(path), c.expected) << std::oct << c.old;
  }
}

TEST(ReplaceFile, StillLetsInWhomTheOldFileNamesForWantOfItsGroup) {
  const TemporaryFolder folder;
  const fs::path path = folder.path / "a";
  create(path, 0600);
  if (!setList(path, listWith(4))) GTEST_SKIP() << "no access lists here";
  if (chown(path.c_str(), kUser, kOtherGroup) != 0) GTEST_SKIP() << "only root can give files away";
  const OrdinaryUser user(folder.path);
  replaceFile(path, "new");
  // The permission of the file's own group falls from 4 to 0, while the named user keeps his
  // entry.
  EXPECT_EQ(listOf(path), listWith(0));
}

TEST(ReplaceFile, ClosesNewFilesToWhomTheSourceIsClosed) {
  // Marks rows without an old file.
  constexpr mode_t kNone = 0;
  const struct {
    mode_t source;
    mode_t old;
    // The source matters only if there is no old file; otherwise the old mode stays, even when it
    // is wider. It closes but opens nothing: 0660 does not bring write permission for the group,
    // and 0400 does not take it from the owner.
    mode_t expected;
  } cases[] = {{0600, kNone, 0600}, {0640, kNone, 0640}, {0660, kNone, 0640}, {0400, kNone, 0600},
               {0644, kNone, 0644}, {0600, 0644, 0644},  {0640, 0600, 0600},  {0644, 0640, 0640}};
  for (const auto& c : cases) {
    const TemporaryFolder folder;
    create(folder.path / "source", c.source);
    if (c.old != kNone) create(folder.path / "a", c.old);
    replaceFile(folder.path / "a", "new", folder.path / "source");
    EXPECT_EQ(modeOf(folder.path / "a"), c.expected) << std::oct << c.source << " " << c.old;
  }
}

// As in the folder for temporary files.
TEST(ReplaceFile, NeitherFollowsLinksNorReplacesFilesOfOthersInASharedFolder) {
  constexpr uid_t kFolderOwner = 12347;
  const struct {
    uid_t owner;
    bool isTrusted;
  } cases[] = {{0, true}, {kFolderOwner, true}, {kUser, false}};
  for (const auto& c : cases) {
    const TemporaryFolder folder;
    create(folder.path / "target", 0600);
    fs::create_directory(folder.path / "shared");
    fs::create_symlink("../target", folder.path / "shared/a");
    create(folder.path / "shared/b", 0600);
    if (chown((folder.path / "shared").c_str(), kFolderOwner, kFolderOwner) != 0)
      GTEST_SKIP() << "only root can give files away";
    // The sticky bit together with write permission for everybody makes the folder shared. In it,
    // entries of the running user or of the folder's owner are accepted, those of a third user are
    // refused.
    ASSERT_EQ(chmod((folder.path / "shared").c_str(), 01777), 0);
    for (const char* name : {"a", "b"}) {
      const fs::path path = folder.path / "shared" / name;
      // Changes the owner of the link itself; chown would follow it to the target.
      ASSERT_EQ(lchown(path.c_str(), c.owner, c.owner), 0);
      if (c.isTrusted) {
        EXPECT_NO_THROW(replaceFile(path, "newer"));
      } else {
        EXPECT_THROW(replaceFile(path, "newer"), std::runtime_error);
      }
      // "newer" has 5 bytes and "old" has 3, so the size tells whether the content arrived. For
      // the link this looks at the target.
      EXPECT_EQ(fs::file_size(path) == 5, c.isTrusted) << name << c.owner;
    }
  }
}

// Root prints again what a clerk has printed into the folder of an office.
TEST(ReplaceFile, ReplacesFilesOfOthersInTheFolderOfAGroup) {
  const TemporaryFolder folder;
  create(folder.path / "a", 0600);
  if (chown((folder.path / "a").c_str(), kUser, kUser) != 0 || chown(folder.path.c_str(), 12347, 12347) != 0)
    GTEST_SKIP() << "only root can give files away";
  // Sticky as well, but closed to everybody outside the group, so the file of a third user may be
  // replaced here.
  ASSERT_EQ(chmod(folder.path.c_str(), 03770), 0);
  EXPECT_NO_THROW(replaceFile(folder.path / "a", "newer"));
}

TEST(ReplaceFile, FollowsLinksAlsoToAFileThatDoesNotExistYet) {
  const TemporaryFolder folder;
  fs::create_directory(folder.path / "b");
  fs::create_symlink("b/link", folder.path / "a");
  // A relative link counts from its own folder: "a" leads to "b/link", and from there "../file"
  // leads to "file" beside "a". The first round creates that file, the second replaces it.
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
  // Declared after the folder and therefore destroyed first, so the original user is back when the
  // folder is removed.
  const OrdinaryUser user(folder.path);
  if (geteuid() == 0) GTEST_SKIP() << "root may do everything";
  create(folder.path / "file", 0644);
  // The folder is writable, so a rename alone would succeed; the refusal has to come from the
  // permissions of the file itself.
  create(folder.path / "protected", 0444);
  fs::create_symlink("circle", folder.path / "circle");
  const struct {
    fs::path path;
    const char* reason;
  } cases[] = {
      {"", "Der Dateiname ist leer"},
      {folder.path, "Dort steht etwas anderes als eine Datei"},
      {folder.path / "missing/a", "Den Ordner gibt es nicht"},
      {folder.path / "file/a", "Der Pfad führt durch eine Datei"},
      {folder.path / "protected", "Dazu fehlt die Berechtigung"},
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
  // Just the three entries made above: no failed attempt leaves a temporary file behind.
  EXPECT_EQ(std::distance(fs::directory_iterator(folder.path), {}), 3);
}

TEST(ReplaceFile, RemovesOnlyItsOwnLeftovers) {
  const TemporaryFolder folder;
  // Near misses that must stay: a letter in the number, another prefix, no leading dot.
  const std::set<std::string> others = {"a", ".zolt-neu-a1", ".neu-1", "zolt-neu-1"};
  for (const std::string& name : others) std::ofstream(folder.path / name) << name;
  std::ofstream(folder.path / ".zolt-neu-4294967295") << "half";
  // Takes the name from the function itself, so both sides must agree on the pattern, even for a
  // target with a long name.
  std::ofstream(temporaryNameFor(folder.path / std::string(200, 'a')));
  const int busy = open((folder.path / ".zolt-neu-1").c_str(), O_WRONLY | O_CREAT, 0600);
  // The lock marks a file still being written. It belongs to this open descriptor, so it also
  // holds against another `open` in the same process.
  ASSERT_EQ(flock(busy, LOCK_EX), 0);
  removeLeftovers(folder.path / "b");

  std::set<std::string> left;
  for (const auto& entry : fs::directory_iterator(folder.path)) left.insert(entry.path().filename());
  std::set<std::string> expected = others;
  expected.insert(".zolt-neu-1");
  EXPECT_EQ(left, expected);
  // Closing releases the lock, and the same file now counts as abandoned.
  close(busy);
  removeLeftovers(folder.path / "b");
  EXPECT_FALSE(fs::exists(folder.path / ".zolt-neu-1"));
}

}  // namespace
}  // namespace zolt::util
