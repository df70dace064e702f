// A small Datenart, a block of it and print classes of a plug-in, to print with the host's engine.
#pragma once

#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/pdf/engine.h"
#include "host/zoltapi/print/condition.h"
#include "host/zoltapi/print/fixation.h"
#include "host/zoltapi/print/iterator_attendant.h"
#include "host/zoltapi/print/names.h"
#include "host/zoltapi/print/object_factory.h"
#include "host/zoltapi/print_parameters.h"
#include "host/zoltapi/print_view.h"

namespace zolt::host {

// An address from "/Umzug/Adresse[2]/Ort"; levels without a number are the first.
struct Address final : plugin2::iface::IPrintIdentifier {
  explicit Address(const std::string& path) {
    for (std::size_t begin = 0; begin < path.size();) {
      const std::size_t end = std::min(path.find('/', begin + 1), path.size());
      const std::string level = path.substr(begin, end - begin);
      const std::size_t bracket = level.find('[');
      name += level.substr(0, bracket);
      indices.push_back(bracket == std::string::npos ? 1 : std::stoi(level.substr(bracket + 1)));
      begin = end;
    }
  }
  const std::string& getName() const override { return name; }
  const std::vector<std::int32_t>& getIndices() const override { return indices; }
  std::int32_t getId() const override { return -2; }
  std::string getIndexLieferung() const override { return "DEFAULT"; }
  bool operator<(const Address& other) const {
    return std::tie(name, indices) < std::tie(other.name, other.indices);
  }

  std::string name;
  std::vector<std::int32_t> indices;
};

using Values = std::map<Address, std::string>;

class ValueIterator final : public plugin2::iface::IPrintDatenIterator {
 public:
  ValueIterator(Values::const_iterator next, Values::const_iterator end) : next_(next), end_(end) {}
  bool hasNext() const override { return next_ != end_; }
  void next() override { ++next_; }
  const Address& getIdentifier() const override { return next_->first; }
  std::string getWert() const override { return next_->second; }

 private:
  Values::const_iterator next_;
  Values::const_iterator end_;
};

// Fields have no formats, and their names are paths.
class TestBlock final : public plugin2::iface::IPrintDaten, plugin2::iface::INutzdatenblock {
 public:
  using Identifier = plugin2::iface::IPrintIdentifier;

  TestBlock(std::initializer_list<std::pair<const char*, const char*>> entries) {
    for (const auto& [path, value] : entries) add(path, value);
  }
  void add(const std::string& path, const std::string& value) { values.emplace(path, value); }

  std::string getWert(const Identifier& identifier) const override {
    return values.at(static_cast<const Address&>(identifier));
  }
  std::unique_ptr<plugin2::iface::IPrintDatenIterator> createIterator() const override {
    return std::make_unique<ValueIterator>(values.begin(), values.end());
  }
  std::string getFeldPfad(const Identifier& identifier) const override { return identifier.getName(); }
  std::string getKennzahl(const Identifier&) const override { return ""; }
  std::string getFeldtyp(const Identifier& identifier) const override {
    return amounts.contains(identifier.getName()) ? "GeldBetrag" : "String";
  }
  std::string getSachbereich(const Identifier&) const override { return ""; }
  std::string getOberflaechenwert(const std::string&, const std::string& wert) const override { return wert; }
  std::string getSonderdruck(const Identifier&) const override { return "ha/a/m"; }
  std::string getFormat(const Identifier&) const override { return ""; }
  std::int32_t getNachkommastellen(const Identifier&) const override { return -1; }
  std::string getReferenzId(const Identifier&) const override { return ""; }
  bool reservedQuery1() const override { return false; }
  bool reservedQuery2() const override { return false; }
  bool isK7DV() const override { return true; }
  bool hasReferenzIds() const override { return false; }
  const plugin2::iface::IDeliveryParameters& getDeliveryParameters() const override { return parameters; }
  print2::IPrintParameters& getPrintParameters() const override { return printParameters; }
  const INutzdatenblock& getNutzdatenblock() const override { return *this; }
  bool createIterator(const std::string& pfad,
                      std::shared_ptr<plugin2::iface::IPrintDatenIterator>& iterator) const override {
    if (!hasField(pfad)) return false;
    iterator = std::make_shared<ValueIterator>(values.find(Address(pfad)), values.end());
    return true;
  }
  bool hasField(const std::string& pfad) const override { return values.contains(Address(pfad)); }
  bool getPfadName(const std::string& feldName, std::string& pfad) const override {
    if (feldName.starts_with('/')) pfad = feldName;
    return feldName.starts_with('/');
  }
  std::uint32_t getBlockIndex() const override { return 1; }
  std::uint32_t getBlockCount() const override { return 3; }
  std::string getPdfName() const override { return pdfName; }
  void setKennzahlIgnoriert(bool) override {}
  std::string getWertByName(const std::string& pfad) const override { return getWert(Address(pfad)); }
  const std::string& getNutzdatenTicket() const override { return ticket; }

  Values values;
  std::set<std::string> amounts;  // names of fields
  std::string pdfName;
  std::string ticket = "T1";
  DeliveryParameters parameters;
  mutable PrintParameters printParameters;
};

// Exports the tax number and what the template gives the class.
struct TestVorbereitung final : print2::FormatFixationExternalClass {
  void execute(print2::FormatState& state, std::vector<std::string>, print2::SimplyTypedMap& input,
               print2::SimplyTypedMap& output) override {
    exportDataField(state, "/Umzug/Steuernummer", output, "export.steuernummer", false, "");
    for (const auto& [name, value] : input.getVariables()) output.setStringVariable(name, value);
  }
};

// Puts the occurrence of the first field's group in place of "#" in a heading.
struct TestAttendant final : print2::IteratorAttendant {
  void blockContextCreated(std::int32_t, print2::BaseIntrusivePtr<print2::FormatContext> context) override {
    contexts.push_back(context);
  }
  void processDataField(print2::FormatState&, std::uint32_t, print2::DataField& field) override {
    const auto item = dynamic_cast<print2::DataItemDataField&>(field).getDataItem();
    std::int32_t occurrence = 0;
    for (const auto properties = item->createPropertyIterator(); properties->hasNext();) {
      const print2::Property property = properties->next();
      if (property.name == print2::DataItemSetZoltData2::getPropertyIndex() + "1") {
        occurrence = std::get<std::int32_t>(property.value);
      }
    }
    for (const auto& context : contexts) {
      std::string text;
      context->getStringVariable("block.text", text);
      if (text.starts_with('#'))
        context->setStringVariable("block.text", std::to_string(occurrence) + text.substr(1));
    }
    contexts.clear();
  }

  std::vector<print2::BaseIntrusivePtr<print2::FormatContext>> contexts;
};

inline print2::ObjectFactory makeTestFactory() {
  print2::ObjectFactory factory;
  factory.registerAllocator("Vorbereitung", std::make_unique<print2::AllocatorOf<TestVorbereitung>>());
  factory.registerAllocator("Attendant", std::make_unique<print2::AllocatorOf<TestAttendant>>());
  return factory;
}

inline DeliveryParameters makeTestParameters() {
  DeliveryParameters parameters;
  parameters.datenart = "Umzug_1";
  return parameters;
}

inline const std::string kVorlage = R"(<?xml version="1.0" encoding="UTF-8"?>
<zoltprint ov-datenart="Umzug">
  <vorbereitung klasse="Vorbereitung"><variable name="fusstext">Kanzlei Ohm</variable></vorbereitung>
  <komponente name="Attendant" klasse="Attendant"/>
  <kopf titel="Mitteilung eines Umzugs">
    <auswahl>
      <bedingung auswerten="Bedingung_variablenWert" variable="zolt.print.ticket" wert="T2">Zweiter</bedingung>
      <bedingung auswerten="Bedingung_istGesetzt" variable="zolt.print.nutzdatenblock">Block ${zolt.print.nutzdatenblock}</bedingung>
      <bedingung auswerten="Bedingung_istWahr"/>
    </auswahl>
    <zeile name="Steuernummer">${export.steuernummer}</zeile>
    <zeile name="Übermittelt">am ${datum}</zeile>
  </kopf>
  <vordruck name="Umzug" kontext="/Umzug">
    <block>
      <textvariable name="block.text">Person</textvariable>
      <feld name="/Umzug/Name" label="Name"/>
      <feld name="/Umzug/Bemerkung" label="Bemerkung" zeile="7"/>
    </block>
    <block kontext="/Umzug/Adresse">
      <textvariable name="block.text">#. Adresse</textvariable>
      <feld name="/Umzug/Adresse/Ort" label="Ort"/>
      <feld name="/Umzug/Adresse/Strasse" label="Straße"/>
      <block kontext="/Umzug/Adresse/Bewohner">
        <textvariable name="block.text">Bewohner</textvariable>
        <feld name="/Umzug/Adresse/Bewohner/Name" label="Name des Bewohners"/>
      </block>
    </block>
  </vordruck>
  <fuss>${fusstext}</fuss>
</zoltprint>
)";

}  // namespace zolt::host
