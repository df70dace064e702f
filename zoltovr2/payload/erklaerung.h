// Blocks that hold a tax declaration: besides the payload's fields, they have Vorsatzdaten (who declares what
// for which period) and private Kennnummern, by which the sender's own program knows its fields.
#pragma once

#include <map>
#include <stdexcept>
#include <string>

#include "zoltovr2/payload/daten.h"

namespace zolt::ovr2 {

// A field occurrence already has a private Kennnummer.
class PrivateKennnummerFehler : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Getters answer the empty text for what was never set. The Vorsatzdaten are values of the block like others.
class OVRErklDaten : public OVRDaten {
 public:
  using OVRDaten::getFeldPfad;
  std::string getFeldPfad(const IIdentifier& identifier) const override;  // "StNr/1.1"
  void dump() const override;

  std::string getUnterfallart() const { return getVorsatz(Vorsatz::kUnterfallart); }
  std::string getOrdNrArt() const { return getVorsatz(Vorsatz::kOrdNrArt); }
  std::string getVorgang() const { return getVorsatz(Vorsatz::kVorgang); }
  virtual std::string getStNr() const { return getVorsatz(Vorsatz::kStNr); }
  std::string getID() const { return getVorsatz(Vorsatz::kID); }
  std::string getIDEhefrau() const { return getVorsatz(Vorsatz::kIDEhefrau); }
  std::string getZeitraum() const { return getVorsatz(Vorsatz::kZeitraum); }
  std::string getErstelldatum() const { return getVorsatz(Vorsatz::kErstelldatum); }
  std::string getErstellzeit() const { return getVorsatz(Vorsatz::kErstellzeit); }
  std::string getAbsName() const { return getVorsatz(Vorsatz::kAbsName); }
  std::string getAbsStr() const { return getVorsatz(Vorsatz::kAbsStr); }
  std::string getAbsPlz() const { return getVorsatz(Vorsatz::kAbsPlz); }
  std::string getAbsOrt() const { return getVorsatz(Vorsatz::kAbsOrt); }

  void setUnterfallart(std::string text) { setVorsatz(Vorsatz::kUnterfallart, std::move(text)); }
  void setOrdNrArt(std::string text) { setVorsatz(Vorsatz::kOrdNrArt, std::move(text)); }
  void setVorgang(std::string text) { setVorsatz(Vorsatz::kVorgang, std::move(text)); }
  void setStNr(std::string text) { setVorsatz(Vorsatz::kStNr, std::move(text)); }
  void setID(std::string text) { setVorsatz(Vorsatz::kID, std::move(text)); }
  void setIDEhefrau(std::string text) { setVorsatz(Vorsatz::kIDEhefrau, std::move(text)); }
  void setZeitraum(std::string text) { setVorsatz(Vorsatz::kZeitraum, std::move(text)); }
  void setErstelldatum(std::string text) { setVorsatz(Vorsatz::kErstelldatum, std::move(text)); }
  void setErstellzeit(std::string text) { setVorsatz(Vorsatz::kErstellzeit, std::move(text)); }
  void setAbsName(std::string text) { setVorsatz(Vorsatz::kAbsName, std::move(text)); }
  void setAbsStr(std::string text) { setVorsatz(Vorsatz::kAbsStr, std::move(text)); }
  void setAbsPlz(std::string text) { setVorsatz(Vorsatz::kAbsPlz, std::move(text)); }
  void setAbsOrt(std::string text) { setVorsatz(Vorsatz::kAbsOrt, std::move(text)); }

  virtual std::string getPrivateKennnummer(const IIdentifier& identifier) const;
  // Throws PrivateKennnummerFehler, and keeps the first one, when the occurrence has one.
  void addPrivateKennnummer(const IIdentifier& identifier, std::string kennnummer);

 protected:
  enum class Vorsatz {
    kUnterfallart,
    kOrdNrArt,
    kVorgang,
    kStNr,
    kID,
    kIDEhefrau,
    kZeitraum,
    kErstelldatum,
    kErstellzeit,
    kAbsName,
    kAbsStr,
    kAbsPlz,
    kAbsOrt,
  };
  virtual std::string getVorsatzPfad(Vorsatz vorsatz) const;

 private:
  std::string getVorsatz(Vorsatz vorsatz) const;
  void setVorsatz(Vorsatz vorsatz, std::string text);

  std::map<OVRIdentifier, std::string, IdentifierLess> privateKennnummern_;
};

// The same in the oXML dialect, whose Vorsatz stands at other paths.
class OVROErklDaten final : public OVRErklDaten {
 public:
  using OVRDaten::getFeldPfad;
  std::string getFeldPfad(const IIdentifier& identifier) const override;  // "/Vorsatz[1]/StNr[1]"
  void dump() const override;
  // The Ordnungsbegriff, unless OrdNrArt says "S". setStNr() sets the tax number in any case.
  std::string getStNr() const override;

 private:
  std::string getVorsatzPfad(Vorsatz vorsatz) const override;
};

}  // namespace zolt::ovr2
