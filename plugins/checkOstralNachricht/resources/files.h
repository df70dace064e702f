// The files that the module carries for a Datenart, as text.
#pragma once

#include <string>
#include <vector>

#include "plugins/checkOstralNachricht/catalogue.h"
#include "plugins/checkOstralNachricht/resources/labels.h"
#include "rules/rulebook/validator.h"

namespace zolt::ostralnachricht {

struct File {
  std::string name;
  std::string content;
};

std::vector<File> makeFiles(const Datenart& datenart, const ostralrules_54_0::rulebook::Meta& meta,
                            const Labels& labels);

}  // namespace zolt::ostralnachricht
