// The StundungAntrag, but for periods that may be anything: some of its rules refuse only what its lists of
// periods don't hold.
#pragma once

#include <vector>

#include "datenarten/gemeinsam/formate.h"
#include "datenarten/stundungantrag/stundungantrag.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

inline const std::vector<rulebook::Zeile> freieZeitraeume = [] {
  std::vector<rulebook::Zeile> aufbau(version1.aufbau.begin(), version1.aufbau.end());
  for (rulebook::Zeile& zeile : aufbau)
    if (zeile.name == "Zeitraum") zeile.format = zeichenkette(2);
  return aufbau;
}();
inline const rulebook::Datenartversion mitFreienZeitraeumen{.descriptor = version1.descriptor,
                                                            .aufbau = freieZeitraeume,
                                                            .zeichen = version1.zeichen,
                                                            .regeln = version1.regeln};

}  // namespace ostralrules_54_0::datenarten::stundungantrag

ZOLT_VALIDATOR(freiezeitraeume_1, ostralrules_54_0::datenarten::stundungantrag::mitFreienZeitraeumen)
