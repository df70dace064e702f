/*
 * Turns the command line into an Arguments value with the CLI11 library and answers wrong calls in
 * German. parseArguments creates that value and the parser, and defineCommands adds the
 * subcommands, whose options write straight into it through references. Checks and conversions
 * therefore run inside app.parse, and what they refuse leaves it as a CLI exception.
 * parseArguments turns that into a WrongUsage, for which describe chooses the text.
 */
#include "host/program/arguments.h"

#include <CLI/CLI.hpp>
#include <algorithm>
#include <chrono>
#include <map>

#include "util/text.h"

namespace zolt::program {
namespace {

using host::WantedRules;
using plugin2::iface::LogLevel;

constexpr const char* kOptions = "Optionen";

// Adds an option that accepts a fixed set of words and stores the value behind the chosen one.
// `target` is held by reference and must outlive the parse; `choices` is copied, because callers
// pass a temporary. Without the option, `target` keeps its default. The map sorts the words, so
// the help shows "all|errors|hints" whatever order the caller wrote.
template <class Value>
CLI::Option* addChoice(CLI::App& command, const std::string& name, const std::string& description,
                       Value& target, const std::map<std::string, Value>& choices) {
  std::vector<std::string> names;
  for (const auto& choice : choices) names.push_back(choice.first);
  return command
      .add_option_function<std::string>(
          name, [choices, &target](const std::string& chosen) { target = choices.at(chosen); }, description)
      ->option_text(CLI::detail::join(names, "|"))
      ->check([names](const std::string& chosen) {
        // An empty string means accepted. The check runs before the function above, so choices.at
        // always finds its key.
        return std::find(names.begin(), names.end(), chosen) != names.end()
                   ? std::string()
                   : "'" + chosen + "' ist nicht möglich, nur " + util::joinAlternatives(names) + ".";
      });
}

// The plug-in reckons with no earlier one.
constexpr std::chrono::year kFirstYear{1400};

// "2024-06-15", also with "T12:30" or "T12:30:15" behind it, becomes the 14 digits of the host's setting.
std::string toTestDatum(const std::string& text) {
  std::string form = text;
  // Every digit becomes 0, so that one comparison per permitted form checks length and separators
  // together: "2024-06-15T12:30" becomes "0000-00-00T00:00", while "2024-6-15" becomes "0000-0-00"
  // and matches none.
  std::replace_if(
      form.begin(), form.end(), [](char c) { return c >= '1' && c <= '9'; }, '0');
  if (form == "0000-00-00" || form == "0000-00-00T00:00" || form == "0000-00-00T00:00:00") {
    std::string digits = util::keepDigits(text);
    // A time left out counts as zero: "2024-06-15T12:30" gives "202406151230" and then
    // "20240615123000", and a bare date gets midnight.
    digits.resize(14, '0');
    // std::stoi cannot fail here, since the form guarantees digits and the padding guarantees 14
    // of them.
    const auto part = [&](int begin, int length) { return std::stoi(digits.substr(begin, length)); };
    const std::chrono::year_month_day day{std::chrono::year(part(0, 4)), std::chrono::month(part(4, 2)),
                                          std::chrono::day(part(6, 2))};
    // The form alone would let "2023-02-29" or "2024-06-15T24:00" through; ok() knows the length
    // of months and leap years.
    if (day.ok() && day.year() >= kFirstYear && part(8, 2) < 24 && part(10, 2) < 60 && part(12, 2) < 60)
      return digits;
  }
  // Thrown while the parser runs its callbacks, so it takes the same way out as a failed check.
  // The library puts "--date: " before the text.
  throw CLI::ValidationError("--date", "'" + text + "' ist kein Datum wie 2024-06-15 oder 2024-06-15T12:30.");
}

// An empty path would count as none given.
std::string refuseEmpty(const std::string& path) { return path.empty() ? "Der Wert ist leer." : ""; }

// A new subcommand takes its help flag, with the German description, from `app`, so set_help_flag
// must have run before. The group is set here to list that flag under the same heading as the
// other options.
CLI::App& addCommand(CLI::App& app, const char* name, const char* description) {
  CLI::App& command = *app.add_subcommand(name, description);
  command.get_help_ptr()->group(kOptions);
  return command;
}

// What "check" and "print" have in common.
void addCheckOptions(CLI::App& command, Arguments& arguments) {
  CheckOptions& options = arguments.check;
  command.add_option("--datenart", options.datenart, "Datenart, wenn sie nicht aus der Datei kommen soll")
      ->option_text("X_n");
  addChoice(command, "--rules", "Welche Regeln geprüft werden (ohne Angabe: all)", options.rules,
            {{"errors", WantedRules::kErrors}, {"hints", WantedRules::kHints}, {"all", WantedRules::kAll}});
  command
      .add_option_function<std::string>(
          "--date", [&options](const std::string& text) { options.testDatum = toTestDatum(text); },
          "Stichtag, auch mit Uhrzeit (2024-06-15T12:30); macht die Lieferung zum Testfall")
      ->option_text("2024-06-15");
  command.add_flag("--test-case", options.testCase, "Als Testfall prüfen, auch ohne Testmerker");
  // The target is a bool, so the two words simply map to false and true.
  addChoice(command, "--format", "Ausgabe für Menschen oder für Programme (ohne Angabe: text)", options.tsv,
            {{"text", false}, {"tsv", true}});
  command.add_flag_callback(
      "--trace",
      [&arguments] {
        // Two separate settings: `trace` goes to the plug-in with the delivery, the level governs
        // the log.
        arguments.check.trace = true;
        arguments.logLevel = LogLevel::kTrace;
      },
      "Jede Regel protokollieren; setzt --log 0");
  // Behind --trace, so that it prevails when both are given.
  addChoice(command, "--log", "Protokoll auf der Fehlerausgabe: 0 zeigt alles, 4 nur Fehler (ohne Angabe: 4)",
            arguments.logLevel,
            {{"0", LogLevel::kTrace},
             {"1", LogLevel::kStep},
             {"2", LogLevel::kProgress},
             {"3", LogLevel::kWarning},
             {"4", LogLevel::kError}});
}

void defineCheck(CLI::App& app, Arguments& arguments) {
  CLI::App& check = addCommand(app, "check", "Transfer-XML lesen und alle Nutzdatenblöcke prüfen");
  // The target is a vector, so FILE takes several paths; required() demands at least one.
  check.add_option("FILE", arguments.files, "Dateien mit Transfer-XML")->required()->option_text("...");
  addCheckOptions(check, arguments);
}

void definePrint(CLI::App& app, Arguments& arguments) {
  CLI::App& print = addCommand(app, "print", "Transfer-XML prüfen und jeden Nutzdatenblock als PDF drucken");
  // Shares the vector with "check", but expected(1) limits it to one path. A second one is left
  // over and gets reported as not possible here.
  print.add_option("FILE", arguments.files, "Datei mit Transfer-XML")
      ->required()
      ->expected(1)
      ->option_text(" ");
  CLI::Option* const folder =
      print
          .add_option("-o", arguments.print.folder,
                      "Vorhandener Ordner für die PDF-Dateien; ohne ihn ist --embed nötig")
          ->option_text("DIR")
          ->check(refuseEmpty);
  CLI::Option* const embedded =
      print.add_option("--embed", arguments.print.embedded, "Datei für die Lieferung mit den PDFs darin")
          ->option_text("OUT.xml")
          ->check(refuseEmpty);
  // Runs once the subcommand is parsed, when both options are known. One of them is enough, and
  // both together are allowed. empty() tells whether an option was given at all, not whether its
  // value is empty; refuseEmpty covers the latter. A ValidationError is used because describe
  // passes its text on unchanged.
  print.callback([folder, embedded] {
    if (folder->empty() && embedded->empty()) throw CLI::ValidationError("Es fehlt -o oder --embed.");
  });
  addCheckOptions(print, arguments);
}

// Returns the command so that the caller can add a second positional. Positionals are filled in
// the order of their definition, so DATENART has to come first.
CLI::App& addDatenartCommand(CLI::App& app, const char* name, const char* description, Arguments& arguments) {
  CLI::App& command = addCommand(app, name, description);
  command.add_option("DATENART", arguments.datenart, "Name mit Version, etwa AenderungAdresse_20")
      ->required()
      ->option_text(" ");
  return command;
}

void defineCommands(CLI::App& app, Arguments& arguments) {
  // Holds for options created afterwards, also in subcommands, and so must precede the definitions
  // below.
  app.option_defaults()->group(kOptions);
  app.set_help_flag("-h,--help", "Diese Hilfe");
  // Exactly one command. parseArguments relies on this when it takes the front of the parsed
  // subcommands.
  app.require_subcommand(1);
  app.group("Befehle");
  app.footer(
      "Rückgabewert: 0 keine Fehler, 1 Fehler gefunden, 2 abgelehnt oder gescheitert, 64 falscher Aufruf");
  app.get_formatter()->label("Usage", "Aufruf");
  app.get_formatter()->label("OPTIONS", "OPTIONEN");
  app.get_formatter()->label("SUBCOMMAND", "BEFEHL");
  app.get_formatter()->label("Positionals", "Angaben");

  defineCheck(app, arguments);
  definePrint(app, arguments);
  addCommand(app, "list", "Alle Datenarten mit ihren Titeln");
  addDatenartCommand(app, "info", "Verarbeitungsinformationen einer Datenart", arguments);
  // FIELD is not required; `feld` then stays empty, which showSelectList understands as all
  // fields.
  addDatenartCommand(app, "select", "Auswahllisten einer Datenart als XML", arguments)
      .add_option("FIELD", arguments.feld, "Pfad eines Feldes; ohne ihn erscheinen alle Listen")
      ->option_text(" ");
  addDatenartCommand(app, "schema", "XML-Schemata einer Datenart", arguments)
      .add_option("URI", arguments.schemaUri,
                  "URI eines Schemas; ohne sie erscheinen der Versionstext und die URIs aller Schemata")
      ->option_text(" ");
}

// What is wrong, in place of the library's English texts.
std::string describe(const CLI::App& command, const std::vector<std::string>& unexpected,
                     const CLI::ParseError& error) {
  // Unexpected words come first, since another error may hide them: "zolt check --foo" also lacks
  // its FILE, but the answer should name '--foo'.
  if (!unexpected.empty()) return "'" + unexpected.front() + "' ist hier nicht möglich.";
  // These texts come from the checks in this file and are German already.
  if (dynamic_cast<const CLI::ValidationError*>(&error)) return error.what();
  if (dynamic_cast<const CLI::ArgumentMismatch*>(&error)) {
    // The library's text begins with the name of the option and a colon; the name is all that is
    // kept of it.
    return util::textBefore(error.what(), ":") + " verlangt genau einen Wert.";
  }
  if (dynamic_cast<const CLI::RequiredError*>(&error)) {
    // The library raises the same error for a missing command and a missing positional. Without a
    // command, `command` is the app itself, which has no required options, so the list is empty
    // and the answer is "ein Befehl"; for "zolt check" it is "FILE".
    const auto missing = command.get_options(
        [](const CLI::Option* option) { return option->get_required() && option->empty(); });
    return "Es fehlt " + (missing.empty() ? "ein Befehl" : missing.front()->get_name()) + ".";
  }
  return "Der Aufruf ist nicht verständlich.";
}

}  // namespace

std::optional<Arguments> parseArguments(int argc, const char* const* argv, std::ostream& help) {
  Arguments arguments;
  CLI::App app("Prüft und druckt Steuernachrichten mit dem Plug-in für OstralNachricht.", "zolt");
  // The options now refer to `arguments`, which therefore must stay in place until the parse is
  // over.
  defineCommands(app, arguments);
  try {
    app.parse(argc, argv);
    arguments.command = app.get_subcommands().front()->get_name();
    return arguments;
  } catch (const CLI::CallForHelp&) {
    // CallForHelp is itself a ParseError, so its clause has to stand first. Once a subcommand was
    // recognised, app.help() gives the help of that subcommand.
    help << app.help();
    return std::nullopt;
  } catch (const CLI::ParseError& error) {
    const auto commands = app.get_subcommands();
    const auto unexpected = app.remaining(true);
    // A first word that is no command, as in "zolt chekc a.xml", gets its own answer. A leftover
    // with a dash, as in "zolt --foo", is an option and goes to describe.
    if (commands.empty() && !unexpected.empty() && !unexpected.front().starts_with('-')) {
      throw WrongUsage("Den Befehl '" + unexpected.front() + "' gibt es nicht; 'zolt --help' zeigt alle.");
    }
    const CLI::App& command = commands.empty() ? app : *commands.front();
    const std::string name = commands.empty() ? "zolt" : "zolt " + command.get_name();
    throw WrongUsage(describe(command, unexpected, error) + " '" + name + " --help' hilft weiter.");
  }
}

}  // namespace zolt::program
