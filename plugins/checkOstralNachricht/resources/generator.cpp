// Writes the files that the module carries for each Datenart, a table that holds them packed, and the names
// of all fields and groups for programs that show findings.
//
//   resource_generator SOURCE_FOLDER OUTPUT_FOLDER
//
// The build runs it. The files are made from the tables that the models are made of, so the two can't differ.
// It also binds the rules of all Datenarten: a name that one of them misspells ends the build, not the first
// check of a message.
#include <zlib.h>

#include <algorithm>
#include <boost/any.hpp>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "plugins/checkOstralNachricht/catalogue.h"
#include "plugins/checkOstralNachricht/resources/files.h"
#include "rules/base/meta_keys.h"
#include "rules/base/namespaces.h"
#include "util/characters.h"

namespace zolt::ostralnachricht {
namespace {

namespace fs = std::filesystem;
using namespace ostralrules_54_0;

Labels::Table readTable(const fs::path& file) {
  std::ifstream lines(file);
  if (!lines) throw std::runtime_error("Die Datei fehlt: " + file.string());
  try {
    return Labels::readTable(lines);
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

// An unchanged file keeps its time, and the build what it made from it.
void write(const fs::path& file, const std::string& content) {
  std::ostringstream before;
  before << std::ifstream(file, std::ios::binary).rdbuf();
  if (before.str() == content && fs::exists(file)) return;
  fs::create_directories(file.parent_path());
  std::ofstream stream(file, std::ios::binary);
  stream << content;
  stream.close();
  if (!stream) throw std::runtime_error("Die Datei kann nicht geschrieben werden: " + file.string());
}

std::vector<unsigned char> pack(const std::string& text) {
  uLongf size = compressBound(text.size());
  std::vector<unsigned char> packed(size);
  if (compress2(packed.data(), &size, reinterpret_cast<const Bytef*>(text.data()), text.size(),
                Z_BEST_COMPRESSION) != Z_OK)
    throw std::runtime_error("Die Daten koennen nicht gepackt werden");
  packed.resize(size);
  return packed;
}

// The table of all packed files, as C++.
class Table {
 public:
  void add(const Datenart& datenart, const File& file) {
    const std::string array = "kFile" + std::to_string(count_++);
    const std::vector<unsigned char> packed = pack(file.content);
    arrays_ << "constexpr unsigned char " << array << "[] = {";
    for (std::size_t i = 0; i < packed.size(); ++i) arrays_ << +packed[i] << (i % 32 == 31 ? ",\n" : ",");
    arrays_ << "};\n";
    rows_ << "    {\"" << datenart.name << "\", \"" << file.name << "\", " << array << ", sizeof " << array
          << ", " << file.content.size() << "},\n";
  }
  std::string text() const {
    return arrays_.str() + "constexpr PackedFile kPackedFiles[] = {\n" + rows_.str() + "};\n";
  }

 private:
  std::ostringstream arrays_;
  std::ostringstream rows_;
  int count_ = 0;
};

// The rows of the table in host/program/labels.cpp, by path.
std::string labelRows(const Labels::Table& labels, const std::set<std::string>& mainForms) {
  std::ostringstream rows;
  for (const auto& [path, label] : labels) {
    if (label.empty()) continue;
    rows << "{" << std::quoted(path) << ", " << std::quoted(label)
         << (mainForms.contains(path) ? ", true" : "") << "},\n";
  }
  return rows.str();
}

std::string textOf(const rulebook::Meta& meta, std::string_view key) {
  return boost::any_cast<std::string>(meta.getWert(key));
}

// Slips in an outline that would first show when messages are sent or printed.
void checkAufbau(const rulebook::Meta& meta) {
  const std::vector<FieldRecord>& felder = meta.datenart().felder();
  const auto isSteuernummer = [](const FieldRecord& feld) {
    const auto* const format = std::get_if<VordefiniertFormatRecord>(feld.format);
    return format && format->typ == feldtyp::Steuernummer;
  };
  if (std::ranges::any_of(felder, isSteuernummer) && std::ranges::none_of(felder, &FieldRecord::steuernummer))
    throw std::logic_error(
        "aufbau.cpp: die Steuernummer braucht .steuernummer = true, um im Kopf der Seiten zu stehen");

  if (std::ranges::count(meta.datenart().container(), "/Anhaenge", &ContainerRecord::path) > 0 &&
      (textOf(meta, KEY_AnhaengeVersion) != "3" ||
       textOf(meta, KEY_AnhaengeNamespace) != namensraum::kAnhaenge3))
    throw std::logic_error(
        "aufbau.cpp: Anhaenge brauchen .anhaengeVersion = \"3\" und "
        ".anhaengeNamespace = namensraum::kAnhaenge3");
}

// The catalogue may name the validator of another form or version.
void checkValidator(const Datenart& datenart, const rulebook::Validator& validator) {
  const std::string version = textOf(validator.meta(), KEY_AppVersion);
  const std::string namensraum = textOf(validator.meta(), KEY_DVLNamespace);
  const std::string ende = "/" + util::toLowerUtf8(datenart.datenArt()) + "/v" + datenart.version();
  if (version != datenart.version() || !namensraum.ends_with(ende))
    throw std::logic_error(std::string("Der Validator ") + validator.name() + " hat die Version " + version +
                           " und den Namensraum " + namensraum);
}

// The model of a Datenart, which is that of its validator and whose rules could be bound to it.
const rulebook::Meta& checkedMeta(const Datenart& datenart) try {
  const auto& validator = dynamic_cast<const rulebook::Validator&>(*datenart.validator());
  checkValidator(datenart, validator);
  checkAufbau(validator.meta());
  for (const auto& teil : validator.regeln().teile())
    if (teil.name == "Anhaenge" && teil.regeln.fehler.empty())
      throw std::logic_error("regeln.cpp: Anhaenge brauchen die Regeln von anhaenge(w, \"..\")");
  return validator.meta();
} catch (const std::logic_error& error) {
  throw std::runtime_error(std::string(datenart.name) + ": " + error.what());
}

// All versions of a Datenart share one folder.
fs::path folderOf(const Datenart& datenart) { return util::toLowerUtf8(datenart.datenArt()); }

// How the values of a key field are shown.
void addKeyValues(const rulebook::Stelle& stelle, Labels::Table& labels) {
  if (const auto* const auswahl = std::get_if<EnumerationFormatRecord>(&*stelle.zeile->format))
    for (const EnumerationWert& wert : auswahl->werte)
      labels.emplace(stelle.pfad + "=" + std::string(wert.wert), wert.oberflaechenwert);
}

void generate(const fs::path& source, const fs::path& output) {
  const Labels::Table words = readTable(source / "datenarten/gemeinsam/woerter.tsv");
  const auto tableIn = [&](const fs::path& folder) {
    return source / "datenarten" / folder / "beschriftungen.tsv";
  };
  const auto labelsIn = [&](const fs::path& folder) { return Labels(words, readTable(tableIn(folder))); };
  Table table;
  Labels::Table labelOf;                              // of all fields, groups, key values and titles
  std::set<std::string> mainForms;                    // their outermost groups
  std::map<fs::path, std::set<std::string>> pathsIn;  // by folder
  for (const Datenart& datenart : datenarten()) {
    const auto& meta = checkedMeta(datenart);
    const Labels labels = labelsIn(folderOf(datenart));
    for (const File& file : makeFiles(datenart, meta, labels)) {
      write(output / datenart.name / file.name, file.content);
      table.add(datenart, file);
    }
    const auto& stellen = meta.datenart().stellen();
    mainForms.emplace(stellen.front().pfad);
    labelOf.emplace(datenart.name, labels.title(stellen.front().pfad));
    for (const auto& stelle : stellen) {
      // Findings name a field by its path alone, and several Datenarten have those of attachments.
      const std::string label = labels.find(stelle.pfad);
      if (labelOf.emplace(stelle.pfad, label).first->second != label) {
        const auto other =
            std::ranges::find_if(pathsIn, [&](const auto& in) { return in.second.contains(stelle.pfad); });
        throw std::runtime_error("Mehrere Datenarten beschriften das verschieden: " + stelle.pfad + " in " +
                                 tableIn(other->first).string() + " und " +
                                 tableIn(folderOf(datenart)).string());
      }
      pathsIn[folderOf(datenart)].insert(stelle.pfad);
      if (stelle.zeile->angaben.schluessel) addKeyValues(stelle, labelOf);
    }
  }
  for (const auto& [folder, paths] : pathsIn) labelsIn(folder).checkOwnNames(paths);
  write(output / "packed_files.inc", table.text());
  write(output / "field_labels.inc", labelRows(labelOf, mainForms));
}

}  // namespace
}  // namespace zolt::ostralnachricht

int main(int argc, char** argv) try {
  if (argc != 3) throw std::invalid_argument("SOURCE_FOLDER OUTPUT_FOLDER");
  zolt::ostralnachricht::generate(argv[1], argv[2]);
  return 0;
} catch (const std::exception& error) {
  std::cerr << argv[0] << ": " << error.what() << '\n';
  return 1;
}
