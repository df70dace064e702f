// The built program, run as its users run it: in a shell whose working directory is a folder of its own.
#pragma once

#include <gtest/gtest.h>
#include <sys/wait.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>

#include "tests/temporary_folder.h"

namespace zolt {

class ProgramRun : public testing::Test {
 protected:
  struct Result {
    int status;
    std::string out;
    std::string err;
  };

  Result run(const std::string& arguments, const std::string& program = ZOLT_PROGRAM_FILE) {
    return shell("'" + program + "' " + arguments);
  }
  Result shell(const std::string& command) {
    const int status = std::system(("cd '" + folder_.string() + "' && " + command + " >out 2>err").c_str());
    return {WEXITSTATUS(status), read("out"), read("err")};
  }
  std::string read(const char* file) {
    std::ostringstream content;
    content << std::ifstream(folder_ / file).rdbuf();
    return content.str();
  }

 private:
  const TemporaryFolder temporary_{};

 protected:
  const std::filesystem::path& folder_ = temporary_.path;
  const std::filesystem::path examples_ = ZOLT_EXAMPLES_FOLDER;
};

}  // namespace zolt
