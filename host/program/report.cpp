#include "host/program/report.h"

#include <algorithm>

#include "host/program/labels.h"
#include "util/return_codes.h"
#include "util/text.h"

namespace zolt::program {
namespace {

using host::Severity;

const char* severityName(Severity severity) { return severity == Severity::kError ? "Fehler" : "Hinweis"; }

// " 2" for a path that ends with this number in brackets; occurrences are numbered from the second one on.
std::string occurrenceOf(const std::string& path) {
  if (!path.ends_with(']')) return "";
  const std::string number = util::textBefore(path.substr(path.rfind('[') + 1), "]");
  return number == "0" || number == "1" ? "" : " " + number;
}

// "/A[1]" and "/A[1]/B[2]" for "/A[1]/B[2]/Feld[1]".
std::vector<std::string> groupPathsAround(const std::string& fieldPath) {
  const std::string path = pathInDatenart(fieldPath);
  std::vector<std::string> groups;
  for (auto end = path.find('/', 1); end != std::string::npos; end = path.find('/', end + 1))
    groups.push_back(path.substr(0, end));
  return groups;
}

// The groups around a field from the outside in: "Person 2". One that its key names has no number: on paper,
// they stand in another order. The main form tells nothing, nor does a name that its outer group has, too.
std::vector<std::string> groupsAround(const host::ResultEntry& entry) {
  std::vector<std::string> groups;
  for (const std::string& group : groupPathsAround(entry.feldName)) {
    const bool hasKey = std::ranges::any_of(
        entry.indexFelder, [&](const auto& key) { return isKnown(group + "/" + key.first); });
    const std::string name = fieldLabel(group) + (hasKey ? "" : occurrenceOf(group));
    if (!isMainForm(group) && (groups.empty() || groups.back() != name)) groups.push_back(name);
  }
  return groups;
}

// A key with its value. Its field stands in one of the groups around that of the finding.
std::string describeKey(const std::string& fieldPath, const std::string& name, const std::string& value) {
  for (const std::string& group : groupPathsAround(fieldPath)) {
    if (const std::string key = group + "/" + name; isKnown(key)) return keyLabel(key, value);
  }
  return name + " " + value;
}

// "Steuernummer". An element that the form doesn't have could be called like one that it has, so it stands
// there as it does in the message: "<Steuernummer>".
std::string nameOf(const host::ResultEntry& entry) {
  if (entry.fehlerSchluessel != "feldUnbekannt") return fieldLabel(entry.feldName);
  const std::string path = withoutNumbers(entry.feldName);
  return "<" + path.substr(path.rfind('/') + 1) + ">";
}

// Where a person finds the field: "Steuernummer (Person 2, Zeile 12)".
std::string placeOf(const host::ResultEntry& entry) {
  std::string text = nameOf(entry) + occurrenceOf(entry.feldName);
  std::vector<std::string> place = groupsAround(entry);
  if (!place.empty() && place.back() == text) place.pop_back();
  for (const auto& [name, value] : entry.indexFelder)
    place.push_back(describeKey(entry.feldName, name, value));
  if (!entry.vordruckZeilennummer.empty()) place.push_back("Zeile " + entry.vordruckZeilennummer);

  for (const std::string& part : place) text += (&part == &place.front() ? " (" : ", ") + part;
  return place.empty() ? text : text + ")";
}

// The text with names in place of paths: those between dollar signs, that of the field itself and those of
// the groups around it, which the formal check quotes without numbers.
std::string textOf(const host::ResultEntry& entry) {
  std::string text = withFieldLabels(entry.text);
  if (!entry.feldName.empty()) text = util::replaceAllText(text, entry.feldName, fieldLabel(entry.feldName));
  for (const std::string& group : groupPathsAround(entry.feldName))
    text = util::replaceAllText(text, "'" + withoutNumbers(group) + "'", "'" + fieldLabel(group) + "'");
  return text;
}

void writeFinding(std::ostream& out, const host::Finding& finding, bool colours) {
  const auto& [severity, entry] = finding;
  const char* const colour = severity == Severity::kError ? "\033[1;31m" : "\033[1;33m";
  out << "    " << (colours ? colour : "") << severityName(severity) << (colours ? "\033[0m" : "") << "  "
      << util::onOneLine(placeOf(entry)) << "\n"
      << "      " << util::onOneLine(textOf(entry) + " [" + entry.fehlerSchluessel + "]") << "\n";
}

std::string countOf(const std::vector<host::Finding>& findings) {
  const auto errors = std::count_if(findings.begin(), findings.end(),
                                    [](const auto& finding) { return finding.severity == Severity::kError; });
  const auto hints = static_cast<std::ptrdiff_t>(findings.size()) - errors;
  return std::to_string(errors) + " Fehler, " + std::to_string(hints) +
         (hints == 1 ? " Hinweis" : " Hinweise");
}

}  // namespace

int exitStatusOf(std::int32_t code) {
  switch (code) {
    case util::ZOLT_OK:
    case util::ZOLT_GLOBAL_HINWEISE:
      return kNoErrors;
    case util::ZOLT_GLOBAL_PRUEF_FEHLER:
      return kErrorsFound;
    default:
      return kRefused;
  }
}

std::string resultOf(std::int32_t code) {
  return std::string(util::returnCodeName(code)) + " (" + std::to_string(code) + ")";
}

void writeText(std::ostream& out, const std::string& title, const std::vector<host::Finding>& findings,
               std::int32_t code, bool colours) {
  out << util::onOneLine(title) << "\n";
  const std::string* ticket = nullptr;
  for (const auto& finding : findings) {
    if (!ticket || *ticket != finding.entry.nutzdatenTicket) {
      ticket = &finding.entry.nutzdatenTicket;
      out << "  Nutzdatenblock " << (ticket->empty() ? "ohne Ticket" : util::onOneLine(*ticket)) << "\n";
    }
    writeFinding(out, finding, colours);
  }
  out << "  " << countOf(findings) << (exitStatusOf(code) == kRefused ? " bis zum Abbruch der Prüfung" : "")
      << ": " << resultOf(code) << "\n";
}

void writeTsv(std::ostream& out, const std::vector<host::Finding>& findings) {
  for (const auto& [severity, entry] : findings) {
    out << severityName(severity);
    for (const auto& value :
         {entry.fehlerSchluessel, entry.feldName, entry.regelName, entry.text, entry.nutzdatenTicket}) {
      out << '\t' << util::onOneLine(value);
    }
    out << '\n';
  }
}

// Programs open the file by this name, so it keeps its bytes.
void writeTsvFile(std::ostream& out, const char* kind, std::string path) {
  std::ranges::replace_if(
      path, [](char c) { return c == '\t' || c == '\r' || c == '\n'; }, ' ');
  out << kind << '\t' << path << '\n';
}

void writeTsvResult(std::ostream& out, std::int32_t code) {
  out << "Ergebnis\t" << code << '\t' << util::returnCodeName(code) << '\n';
}

}  // namespace zolt::program
