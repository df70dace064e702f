/*
 * Gathers the schemas and the print template of a Datenart in memory; writing and packing them is
 * left to the caller.
 */
#include "plugins/checkOstralNachricht/resources/files.h"

#include "plugins/checkOstralNachricht/resources/print_template.h"
#include "plugins/checkOstralNachricht/resources/schema_writer.h"

namespace zolt::ostralnachricht {

std::vector<File> makeFiles(const Datenart& datenart, const ostralrules_54_0::rulebook::Meta& meta,
                            const Labels& labels) {
  const ostralrules_54_0::rulebook::Datenart& aufbau = meta.datenart();
  std::vector<File> files = writeSchemas(meta);
  // Name and label version come from the catalogue, groups and fields from the model, so both
  // arguments must describe the same Datenart. The generator checks that before it calls.
  files.push_back({"druckvorlage.xml", writePrintTemplate({.name = datenart.datenArt(),
                                                           .labelVersion = datenart.labelVersion(),
                                                           .container = aufbau.container(),
                                                           .felder = aufbau.felder()},
                                                          labels)});
  return files;
}

}  // namespace zolt::ostralnachricht
