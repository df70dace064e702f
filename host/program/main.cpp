#include <csignal>
#include <xercesc/util/PlatformUtils.hpp>

#include "host/program/run.h"

int main(int argc, char** argv) {
  std::signal(SIGXFSZ, SIG_IGN);  // a file that may not grow any more is told like other errors
  xercesc::XMLPlatformUtils::Initialize();
  const int status = zolt::program::run(argc, argv);
  xercesc::XMLPlatformUtils::Terminate();
  return status;
}
