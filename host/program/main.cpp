#include <xercesc/util/PlatformUtils.hpp>

#include "host/program/run.h"

int main(int argc, char** argv) {
  xercesc::XMLPlatformUtils::Initialize();
  const int status = zolt::program::run(argc, argv);
  xercesc::XMLPlatformUtils::Terminate();
  return status;
}
