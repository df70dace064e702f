#include "plugins/checkOstralNachricht/resources/files.h"

#include "plugins/checkOstralNachricht/resources/print_template.h"

namespace zolt::ostralnachricht {

std::vector<File> makeFiles(const Datenart& datenart, const ostralrules_54_0::rulebook::Meta& meta,
                            const Labels& labels) {
  const ostralrules_54_0::rulebook::Datenart& aufbau = meta.datenart();
  return {{"druckvorlage.xml", writePrintTemplate({.name = datenart.datenArt(),
                                                   .labelVersion = datenart.labelVersion,
                                                   .container = aufbau.container(),
                                                   .felder = aufbau.felder()},
                                                  labels)}};
}

}  // namespace zolt::ostralnachricht
