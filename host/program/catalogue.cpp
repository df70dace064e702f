/*
 * Answers the catalogue commands from the plug-in's services and writes the result as text. What
 * cannot be answered leaves as a Refusal with a German sentence; otherwise the functions return
 * kNoErrors. Schemas take the longest way: listSchemas asks the service for the starting ones and
 * follows their references, while readSchema fetches each text and inflate unpacks it.
 */
#include "host/program/catalogue.h"

#include <zlib.h>

#include <algorithm>
#include <iomanip>
#include <sstream>
#include <vector>

#include "host/program/labels.h"
#include "host/program/messages.h"
#include "host/program/report.h"
#include "util/regex.h"
#include "util/return_codes.h"

namespace zolt::program {

using namespace plugin2::iface;

namespace {

// The service answers single keys only.
constexpr const char* kProcessingInfoKeys[] = {
    "isBetaVersion",
    "verfahren",
    "datenArt",
    "allowNonAuthenticatedTransmission",
    "allowAuthenticatedTransmission",
    "allowEchtfall",
    "allowPrinting",
    "transformNutzdaten",
    "validateXmlFull",
    "maxInputSize",
    "maxCompressedSize",
    "allowMultipleData",
    "validReceiver",
};

// Unpacks zlib data whose unpacked size is known beforehand. The size has to be exact: more data
// does not fit the buffer, and less would leave zero bytes at the end of the text.
std::string inflate(const unsigned char* data, std::uint64_t compressedSize, std::uint64_t inflatedSize) {
  std::string text(inflatedSize, '\0');
  // Goes in as the room available and comes back as the number of bytes written. If 100 are
  // announced and 90 come out, uncompress still returns Z_OK, and only the comparison notices.
  uLongf length = inflatedSize;
  if (uncompress(reinterpret_cast<Bytef*>(text.data()), &length, data, compressedSize) != Z_OK ||
      length != inflatedSize) {
    throw Refusal("Das Schema ist beschädigt.");
  }
  return text;
}

std::string readSchema(const ISchemaResolverServiceTh12& service, const std::string& uri) {
  const unsigned char* data = nullptr;
  std::uint64_t inflatedSize = 0;
  std::uint64_t compressedSize = 0;
  if (!service.resolveSchema(uri, data, inflatedSize, compressedSize)) {
    throw Refusal("Das Schema '" + uri + "' ist unbekannt.");
  }
  // The service reports the unpacked size first, inflate wants the packed one first. Both have the
  // same type, so the compiler would not notice them swapped.
  return inflate(data, compressedSize, inflatedSize);
}

// The schemas with which a validation starts, then those that they include.
std::vector<std::string> listSchemas(ISchemaResolverServiceTh12& service) {
  std::vector<std::string> uris;
  // setThVersion changes the state of the service, which afterwards stays at 12. A version without
  // a starting schema adds nothing.
  for (const int headerVersion : {11, 12}) {
    service.setThVersion(headerVersion);
    if (std::string start; service.getNutzdatenschemaBasisVersion(start)) uris.push_back(start);
  }
  const util::Regex include("schemaLocation=\"([^\"]*)\"", false);
  // The list grows while it is walked, hence an index, which survives a reallocation, and not an
  // iterator.
  for (std::size_t i = 0; i < uris.size(); ++i) {
    const std::string schema = readSchema(service, uris[i]);
    for (util::RegexMatchIterator match(include, schema); match.next();) {
      // Known URIs are not added again, which also ends circles: if A includes B and C, and B
      // includes A, the list is A, B, C and the loop stops after C.
      if (std::ranges::find(uris, match.group(1)) == uris.end()) uris.push_back(match.group(1));
    }
  }
  return uris;
}

}  // namespace

int listDatenarten(const Plugin& plugin, std::ostream& out) {
  std::ostringstream list;
  // The width holds for the next output only and is therefore set in each row. It pads but does
  // not cut longer names.
  for (const auto& datenart : plugin.getDatenarten())
    list << std::left << std::setw(29) << datenart << fieldLabel(datenart) << "\n";
  out << list.str();
  return kNoErrors;
}

int showProcessingInfo(const IProcessingInfoService& service, const std::string& labelLine,
                       std::ostream& out) {
  for (const char* const key : kProcessingInfoKeys) {
    // A key for which the service has no value is left out, not shown as empty.
    if (std::string value; service.getValue(key, value)) out << key << " = " << value << "\n";
  }
  out << "label = " << labelLine << "\n";
  return kNoErrors;
}

int showSelectList(ISelectListService& service, const std::string& feld, std::ostream& out) {
  std::string xml;
  const std::int32_t code = service.getSelectList(feld, xml);
  // Having no list is told apart from a failure, since an empty `feld` asks for those of all
  // fields and needs another sentence.
  if (code == util::ZOLT_GLOBAL_KEINE_DATEN_VORHANDEN) {
    throw Refusal(feld.empty() ? "Die Datenart hat keine Auswahllisten."
                               : "Das Feld '" + feld + "' hat keine Auswahlliste.");
  }
  if (code != util::ZOLT_OK) {
    throw Refusal("Die Auswahllisten sind nicht zu ermitteln: " + resultOf(code));
  }
  out << xml << "\n";
  return kNoErrors;
}

int showSchema(ISchemaResolverServiceTh12& service, const std::string& uri, std::ostream& out) {
  if (uri.empty()) {
    // Collected first, because listSchemas may throw after the version is known, and `out` should
    // then stay untouched.
    std::ostringstream list;
    list << service.getSchemaVersion() << "\n";
    for (const std::string& schema : listSchemas(service)) list << schema << "\n";
    out << list.str();
  } else {
    // Without a line break behind it, so that the output is exactly the schema.
    out << readSchema(service, uri);
  }
  return kNoErrors;
}

}  // namespace zolt::program
