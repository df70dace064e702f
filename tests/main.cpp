#include <gtest/gtest.h>
#include <sys/stat.h>

#include <xercesc/util/PlatformUtils.hpp>

// The process that hosts the plug-in starts and ends the XML parser's platform; in the tests that is us.
int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  umask(022);  // some tests look at who may read new files
  xercesc::XMLPlatformUtils::Initialize();
  const int result = RUN_ALL_TESTS();
  xercesc::XMLPlatformUtils::Terminate();
  return result;
}
