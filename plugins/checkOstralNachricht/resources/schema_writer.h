// Writes the XML schemas of a Datenart: which elements a delivery holds, in which order and how often, and
// what their values may look like.
//
// What they refuse, the formal check refuses, too, or the payload writer writes in another order. The check
// knows more: check digits, dates that the calendar lacks, patterns of texts. Only the schemas know whether
// the content of an attachment is Base64.
#pragma once

#include <vector>

#include "plugins/checkOstralNachricht/resources/files.h"
#include "rules/rulebook/validator.h"

namespace zolt::ostralnachricht {

// A schema's URI is "zolt://" and the name of its file. For AenderungAdresse, version 20:
//
//   th11/ostral11_AenderungAdresse_20_extern.xsd   a whole delivery with version 11 of the transfer header
//   th12/ostral12_AenderungAdresse_20_extern.xsd   and with version 12
//   AenderungAdresse-20-Nutzdaten.xsd              what stands in "Nutzdaten"
//   AenderungAdresse-20.xsd                        the payload
//   Anhaenge-simple-3.xsd                          attachments, for Datenarten that may have some
std::vector<File> writeSchemas(const ostralrules_54_0::rulebook::Meta& meta);

}  // namespace zolt::ostralnachricht
