/*
 * Checks that the declaration classes keep their Vorsatz data as ordinary values of the block,
 * under paths that differ between OVRErklDaten and OVROErklDaten, and how they choose the tax
 * number and guard the private Kennnummern.
 */
#include "zoltovr2/payload/erklaerung.h"

#include <gtest/gtest.h>

namespace zolt::ovr2 {
namespace {

TEST(OVRErklDaten, KeepsVorsatzdatenAmongItsValues) {
  OVRErklDaten erklaerung;
  OVROErklDaten oxml;
  // Both blocks are driven through a pointer to the base class, yet the same setters must reach
  // different paths, as the lookups after the loop show.
  for (OVRErklDaten* block : {&erklaerung, static_cast<OVRErklDaten*>(&oxml)}) {
    EXPECT_EQ(block->getAbsOrt(), "");
    block->setOrdNrArt("O");
    block->setAbsOrt("Ulm");
    EXPECT_EQ(block->getOrdNrArt(), "O");
    EXPECT_EQ(block->getAbsOrt(), "Ulm");
  }
  EXPECT_EQ(erklaerung.getWert(OVRIdentifier("/Vorsatzdat/Vorsatzdaten/ordNrArt", {1, 1})), "O");
  EXPECT_EQ(erklaerung.getWert(OVRIdentifier("/Vorsatzdat/Vorsatzdaten/AbsOrt", {1, 1})), "Ulm");
  EXPECT_EQ(oxml.getWert(OVRIdentifier("/Vorsatz/OrdNrArt", {1, 1})), "O");
  EXPECT_EQ(oxml.getWert(OVRIdentifier("/Vorsatz/AbsOrt", {1, 1})), "Ulm");

  const OVRIdentifier identifier("/Vorsatz/StNr", {1, 1});
  EXPECT_EQ(erklaerung.getFeldPfad(identifier), "StNr/1.1");
  EXPECT_EQ(oxml.getFeldPfad(identifier), "/Vorsatz[1]/StNr[1]");
}

TEST(OVROErklDaten, ReadsTheTaxNumberOnlyIfItIsTheOrdnungsbegriff) {
  OVROErklDaten block;
  block.setStNr("2801045678901");
  block.addWert(OVRIdentifier("/Vorsatz/Ordnungsbegriff", {1, 1}), "86095742719");
  // Nothing but a capital S makes getStNr return what setStNr stored; an empty, lower-case or
  // other kind leads to the Ordnungsbegriff.
  for (const char* ordNrArt : {"", "s", "O"}) {
    block.setOrdNrArt(ordNrArt);
    EXPECT_EQ(block.getStNr(), "86095742719") << ordNrArt;
  }
  block.setOrdNrArt("S");
  EXPECT_EQ(block.getStNr(), "2801045678901");
}

TEST(OVRErklDaten, RefusesASecondPrivateKennnummer) {
  OVRErklDaten block;
  const OVRIdentifier first("/A/B", {1, 1});
  block.addPrivateKennnummer(first, "K1");
  // The indices are part of the key, so {2, 1} is still free, while a second entry for {1, 1}
  // throws and leaves K1 in place.
  block.addPrivateKennnummer(OVRIdentifier("/A/B", {2, 1}), "K2");
  EXPECT_THROW(block.addPrivateKennnummer(first, "K3"), PrivateKennnummerFehler);
  EXPECT_EQ(block.getPrivateKennnummer(first), "K1");
  EXPECT_EQ(block.getPrivateKennnummer(OVRIdentifier("/A/B", {3, 1})), "");
}

}  // namespace
}  // namespace zolt::ovr2
