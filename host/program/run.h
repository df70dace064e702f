// The program as a whole.
#pragma once

namespace zolt::program {

// Carries out the command of the command line and returns the exit status. Needs a running Xerces.
int run(int argc, const char* const* argv);

}  // namespace zolt::program
