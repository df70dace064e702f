/*
 * Checks how limitAccess narrows one file's owner, group, mode and access list by those of
 * another. Each row hands it a copy of `own`, changed in place, and compares group, mode and list
 * with `expected`. Being let in means being able to read in both files, while whoever stays keeps
 * the write permission of `own`.
 */
#include "util/file_access.h"

#include <gtest/gtest.h>
#include <linux/posix_acl.h>

#include <utility>

namespace zolt::util {
namespace {

constexpr gid_t kOwn = 1, kOther = 2, kOffice = 3;
constexpr AccessList::key_type kOwnGroup = {ACL_GROUP_OBJ, ACL_UNDEFINED_ID};
constexpr AccessList::key_type kOfficeGroup = {ACL_GROUP, kOffice};
constexpr AccessList::key_type kUser = {ACL_USER, 4};

// The default entry grants the group everything, so the group digit of the mode alone decides: 07
// under 0640 leaves 4.
FileAccess access(gid_t group, mode_t mode, AccessList list = {{kOwnGroup, 07}}) {
  return {.owner = 0, .group = group, .mode = mode, .list = std::move(list)};
}

// In the row with two lists the office has 7 under 0660, so 6, and 7 becomes 4 in the other file;
// it can read both and keeps 6. Group kOwn is unknown to the other file and falls to 0.
TEST(FileAccess, StaysWithWhomBothFilesLetIn) {
  const struct {
    const char* what;
    FileAccess own, other, expected;
  } cases[] = {
      {"all, and a group", access(kOwn, 0644), access(kOffice, 0640),
       access(kOffice, 0640, {{kOwnGroup, 4}})},
      {"who may write", access(kOffice, 0664), access(kOffice, 0640),
       access(kOffice, 0660, {{kOwnGroup, 6}})},
      {"nobody", access(kOwn, 0640), access(kOther, 0640), access(kOwn, 0600, {{kOwnGroup, 0}})},
      {"lists of files of different groups", access(kOwn, 0660, {{kOwnGroup, 7}, {kOfficeGroup, 7}}),
       access(kOther, 0640, {{kOwnGroup, 7}, {kOfficeGroup, 4}}),
       access(kOwn, 0660, {{kOwnGroup, 0}, {kOfficeGroup, 6}})},
      {"a list, and a group", access(kOwn, 0660, {{kOwnGroup, 7}, {kOfficeGroup, 7}, {kUser, 7}}),
       access(kOffice, 0640), access(kOffice, 0660, {{kOwnGroup, 6}})},
      {"all, and a user", access(kOwn, 0644), access(kOwn, 0640, {{kOwnGroup, 0}, {kUser, 4}}),
       access(kOwn, 0640, {{kOwnGroup, 0}, {kUser, 4}})},
      {"a group but for one user", access(kOffice, 0644), access(kOffice, 0640, {{kOwnGroup, 4}, {kUser, 0}}),
       access(kOffice, 0640, {{kOwnGroup, 4}, {kUser, 0}})},
  };
  for (const auto& c : cases) {
    FileAccess found = c.own;
    limitAccess(found, c.other);
    EXPECT_EQ(found.group, c.expected.group) << c.what;
    EXPECT_EQ(found.mode, c.expected.mode) << c.what;
    EXPECT_EQ(found.list, c.expected.list) << c.what;
  }
}

}  // namespace
}  // namespace zolt::util
