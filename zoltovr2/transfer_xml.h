// Reads the transfer XML of a delivery into its Nutzdatenblöcke.
//
// Both functions answer a result code of the host: 0, or the first failure, which the log explains.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/host_handle.h"
#include "rules/model/oxml_reader.h"
#include "zoltovr2/payload/daten.h"

namespace zolt::ovr2 {

// Hands the position of the DatenTeil and, if every block could be read, the blocks to `delivery`.
// `reader`: the payload reader of the Datenart; null if it has none.
// `erklaerung`: the blocks hold declarations and become OVROErklDaten.
std::int32_t readNutzdaten(const plugin2::iface::IHostHandle* host, plugin2::iface::IDeliveryInput& delivery,
                           const ostralrules_54_0::IXMLReader* reader, bool erklaerung);

// Reads the payload of one block: what stands between the tags of its Nutzdaten element.
// `blockNumber`: counted from 1. `startTag`: see IXMLReader.
std::int32_t readXml(const plugin2::iface::IHostHandle* host, std::string_view nutzdaten,
                     std::size_t blockNumber, const ostralrules_54_0::IXMLReader& reader, OVRDaten& block,
                     bool erklaerung, std::string_view startTag = "<Nutzdaten>");

}  // namespace zolt::ovr2
