/*
 * Runs one command from the command line to the exit status. run() parses the arguments and passes
 * them to execute(), which loads the plug-in and picks the code for the command: a loop over files
 * for "check" and "print", a single listing for the others. A failure in one file is turned into a
 * result inside that loop. WrongUsage that leaves execute() or the parser gets its own status, and
 * other exceptions go on to the guard around it all.
 */
#include "host/program/run.h"

#include <unistd.h>

#include <algorithm>
#include <iostream>
#include <memory>

#include "host/program/arguments.h"
#include "host/program/catalogue.h"
#include "host/program/check.h"
#include "host/program/messages.h"
#include "host/program/plugin.h"
#include "host/program/print.h"
#include "host/program/report.h"
#include "util/file_path.h"

namespace zolt::program {
namespace {

// "check" or "print".
int processFiles(const Plugin& plugin, const Arguments& arguments, Messages& messages) {
  CheckOptions options = arguments.check;
  // isatty answers 0 for a pipe or a regular file, so redirected output is requested without
  // colours.
  options.colours = isatty(STDOUT_FILENO);
  int status = kNoErrors;
  for (const auto& file : arguments.files) {
    messages.setSubject(file);
    if (options.tsv) writeTsvFile(std::cout, "Datei", file);
    std::int32_t result;
    // Caught for each file, so that the loop goes on with the next one and the TSV output still
    // gets its result line.
    try {
      result = arguments.command == "print"
                   ? printFile(file, plugin, options, arguments.print, messages, std::cout)
                   : checkFile(file, plugin, options, messages, std::cout);
      // The highest status so far is kept: a later file with a lower one can't hide it.
      status = std::max(status, exitStatusOf(result));
    } catch (...) {
      result = messages.writeException();
      status = kRefused;
    }
    if (options.tsv) writeTsvResult(std::cout, result);
  }
  // Later messages, such as one about a failed flush, must not name the last file.
  messages.setSubject("zolt");
  return status;
}

// Without a service the plug-in has already said why.
template <class Service, class Show>
int showWith(const std::unique_ptr<Service>& service, Show show) {
  return service ? show(*service) : kRefused;
}

int execute(const Arguments& arguments, Messages& messages) {
  messages.followLog(arguments.logLevel);
  const auto file =
      util::FilePath::executablePath().parentPath() / util::FilePath::withDllSuffix("checkOstralNachricht");
  // Outlives the temporaries of the return statements below, so a service held by one is gone
  // before the plug-in is.
  const Plugin plugin(file.str());

  if (arguments.command == "check" || arguments.command == "print")
    return processFiles(plugin, arguments, messages);
  if (arguments.command == "list") return listDatenarten(plugin, std::cout);
  if (arguments.command == "info") {
    return showWith(plugin.createProcessingInfo(arguments.datenart), [&](const auto& service) {
      return showProcessingInfo(service, plugin.getLabelLine(arguments.datenart), std::cout);
    });
  }
  if (arguments.command == "select") {
    return showWith(plugin.createSelectList(arguments.datenart),
                    [&](auto& service) { return showSelectList(service, arguments.feld, std::cout); });
  }
  // Every command not named above ends here, so a new one needs its own branch before this line.
  return showWith(plugin.createSchemaResolver(arguments.datenart),
                  [&](auto& service) { return showSchema(service, arguments.schemaUri, std::cout); });
}

}  // namespace

int run(int argc, const char* const* argv) {
  Messages messages(std::cerr, isatty(STDERR_FILENO));
  return messages.guard([&]() -> int {
    try {
      const auto arguments = parseArguments(argc, argv, std::cout);
      // Without arguments there is nothing left to carry out, and that counts as success.
      const int result = arguments ? execute(*arguments, messages) : kNoErrors;
      // Output is buffered, so a full disk may show only here. Without this check the status could
      // report success for lost output.
      if (!std::cout.flush()) throw Refusal("Die Ausgabe kann nicht geschrieben werden.");
      return result;
    } catch (const WrongUsage& error) {
      messages.write(error.what());
      return kWrongUsage;
    }
  });
}

}  // namespace zolt::program
