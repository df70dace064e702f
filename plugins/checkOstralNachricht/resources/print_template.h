// Writes the print template of a Datenart: everything that its model holds, in the order of the form. The
// format is described in host/zoltapi/pdf/vorlage.h.
#pragma once

#include <span>
#include <string>

#include "plugins/checkOstralNachricht/resources/labels.h"
#include "rules/model/meta_tables.h"

namespace zolt::ostralnachricht {

struct PrintedDatenart {
  std::string name;                                              // "AenderungAdresse"
  std::string labelVersion;                                      // "2.0"
  std::span<const ostralrules_54_0::ContainerRecord> container;  // in the order of the form, as the fields
  std::span<const ostralrules_54_0::FieldRecord> felder;
};

// Leaves out only what nobody can read: the contents of files and keys.
std::string writePrintTemplate(const PrintedDatenart& datenart, const Labels& labels);

}  // namespace zolt::ostralnachricht
