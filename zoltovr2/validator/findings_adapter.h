// The findings of the rules runtime on their way to the host's result list.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/results.h"
#include "rules/base/data_interfaces.h"
#include "zoltovr2/payload/daten.h"

namespace zolt::ovr2 {

// A text of the message as findings hold it: cut behind 200 characters, since each finding has a copy of its
// own. No valid name of an attachment has more.
std::string shortened(std::string_view text);

// A ticket as findings hold it: whole, unless it has more than 1000 bytes. Tickets that differ stay
// different.
std::string ticketInFindings(const std::string& ticket);

// Hands errors and hints on, each with its ticket and place in the message; drops information. All arguments
// outlive it. Counts from 0.
class OvrErgebnisAdapter final : public ostralrules_54_0::IErgebnis {
 public:
  OvrErgebnisAdapter(const plugin2::iface::IDeliveryParameters& parameters, const OVRDaten& block,
                     const ostralrules_54_0::IMetaDatenartVZApp& meta, plugin2::iface::IResultList& results);

  void addInfo(const std::string&, const std::string&, const IIdentifier&, const std::string&) override {}
  void addHinweis(const std::string& regel, const std::string& fehlerSchluessel,
                  const IIdentifier& identifier, const std::string& text) override;
  // Drops a number that only test cases may hold when this is one.
  void addFehler(const std::string& regel, const std::string& fehlerSchluessel, const IIdentifier& identifier,
                 const std::string& text) override;
  std::uint32_t getFehlerAnzahl() const override { return fehler_; }
  std::uint32_t getHinweisAnzahl() const { return hinweise_; }

 private:
  std::unique_ptr<plugin2::iface::IResultEntry> makeEntry(const std::string& regel,
                                                          const std::string& fehlerSchluessel,
                                                          const IIdentifier& identifier,
                                                          const std::string& text) const;
  std::string getVordruckZeilennummer(const std::string& feld) const;
  plugin2::iface::IndexFelder getIndexFelder(const IIdentifier& identifier) const;

  const OVRDaten& block_;
  const std::string ticket_;
  const ostralrules_54_0::IMetaDatenartVZApp& meta_;
  plugin2::iface::IResultList& results_;
  bool k7dv_;
  bool testCase_;
  std::uint32_t fehler_ = 0;
  std::uint32_t hinweise_ = 0;
};

}  // namespace zolt::ovr2
