#include "zoltovr2/select_list_service.h"

#include <boost/any.hpp>
#include <map>
#include <vector>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/base/namespaces.h"
#include "util/return_codes.h"
#include "util/xml/stream_writer.h"
#include "zoltovr2/trace_scope.h"

namespace zolt::ovr2 {

using namespace ostralrules_54_0;

namespace {

using Lists = std::map<std::string, std::vector<std::string>>;  // values by the field's name or path

// Of several fields with one name the first counts.
void addList(const std::string& name, const IMetaFeld& feld, Lists& lists) {
  if (boost::any_cast<std::string>(feld.getWert(KEY_Feldtyp)) != feldtyp::NichtAbgeschlosseneEnumeration)
    return;
  lists.try_emplace(name, boost::any_cast<std::vector<std::string>>(feld.getWert(KEY_EnumerationWerte)));
}

// Fields are known by their paths in a Datenart with K7DV, else by their names.
std::string_view getNameKey(const IMetaDatenartVZApp& meta) {
  const bool* const k7dv = boost::any_cast<bool>(&meta.getWert(KEY_K7DV));
  return k7dv && *k7dv ? KEY_PfadName : KEY_Name;
}

// Empty without a name.
std::string getName(const IMetaFeld& feld, std::string_view nameKey) {
  const boost::any& name = feld.getWert(nameKey);
  return name.empty() ? "" : boost::any_cast<std::string>(name);
}

// Of the groups that `entity` holds: first the fields of a group, then the groups within it. Stops at a field
// without a name and answers false.
bool addLists(const IMetaEntity& entity, std::string_view nameKey, Lists& lists) {
  const boost::any& groups = entity.getWert(KEY_ContainerListe);
  if (groups.empty()) return true;
  for (const IMetaContainer* group : boost::any_cast<const std::vector<const IMetaContainer*>&>(groups)) {
    for (const IMetaFeld* feld :
         boost::any_cast<const std::vector<const IMetaFeld*>&>(group->getWert(KEY_FelderListe))) {
      const std::string name = getName(*feld, nameKey);
      if (name.empty()) return false;
      addList(name, *feld, lists);
    }
    if (!addLists(*group, nameKey, lists)) return false;
  }
  return true;
}

void write(const Lists& lists, std::string& xml) {
  util::xml::XmlStreamWriter writer(xml, "UTF-8", true);
  writer.setDefaultNamespace(namensraum::kAuswahllisten);
  writer.writeStartDocument();
  writer.writeStartElement("ZoltGetAuswahlListen");
  for (const auto& [name, werte] : lists) {
    writer.writeStartElement("AuswahlListe");
    writer.writeTextElement("Feldkennung", name);
    for (const std::string& wert : werte) writer.writeTextElement("ListenElement", wert);
    writer.writeEndElement();
  }
  writer.writeEndDocument();
}

}  // namespace

int SelectListService::getSelectList(const std::string& feld, std::string& xml) {
  const TraceScope trace(LogLevel::kProgress, "zolt::ovr2::SelectListService::getSelectList");
  Lists lists;
  if (feld.empty()) {
    if (!addLists(meta_, getNameKey(meta_), lists)) {
      logError("Keine Informationen zu Feld Feldkennung gefunden.");
      if (!lists.empty()) write(lists, xml);  // those before it
      return util::ZOLT_GLOBAL_INTERNER_FEHLER;
    }
  } else {
    const auto* const found = boost::any_cast<const IMetaFeld*>(meta_.getWertParams(KEY_MetaFeld, {feld}));
    if (!found) {
      log(LogLevel::kStep, "Keine Informationen zu Feld " + feld + " gefunden.");
      return util::ZOLT_GLOBAL_KEINE_DATEN_VORHANDEN;
    }
    addList(feld, *found, lists);
  }
  if (lists.empty()) {
    log(LogLevel::kProgress, "Keine Auswahllisten-Daten fuer die angegebene Datenart-Version vorhanden.");
    return util::ZOLT_GLOBAL_KEINE_DATEN_VORHANDEN;
  }
  write(lists, xml);
  return util::ZOLT_OK;
}

}  // namespace zolt::ovr2
