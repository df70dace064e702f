/*
 * Supplies the destructors of the field interfaces and the texts that name the properties of a
 * data item. BlockField stores its properties under these getters, so a reader that looks them up
 * through the same getters stays in step when a text changes.
 */
#include "host/zoltapi/print/data_field.h"

namespace zolt::print2 {

DataField::~DataField() = default;
BasicIterator::~BasicIterator() = default;
AbstractDataItem::~AbstractDataItem() = default;
DataItemDataField::~DataItemDataField() = default;

// The text is a local static, built on the first call, so the returned reference stays valid after
// the getter returns and repeated calls do not build the string again.
#define PROPERTY(getter, name)                        \
  const std::string& DataItemSetZoltData2::getter() { \
    static const std::string text = name;             \
    return text;                                      \
  }

PROPERTY(getPropertyFeldkennung, "feldkennung")
PROPERTY(getPropertyKennzahl, "kennzahl")
PROPERTY(getPropertyKennzahl_ignoriert, "kennzahlIgnoriert")
PROPERTY(getPropertyLfdnr_vordruck, "lfdnrVordruck")
PROPERTY(getPropertyMzi, "mzi")
PROPERTY(getPropertySachbereich, "sachbereich")
PROPERTY(getPropertySonderdruck, "sonderdruck")
PROPERTY(getPropertyUntersachbereich, "untersachbereich")
PROPERTY(getPropertyWert, "wert")
PROPERTY(getPropertyWertlaenge, "wertlaenge")
PROPERTY(getPropertyFormat, "format")
PROPERTY(getPropertyAnzahlnachkommastellen, "nachkommastellen")
PROPERTY(getPropertyIndex, "index")
PROPERTY(getPropertyFeldformat, "feldformat")
PROPERTY(getPropertyReferenzId, "referenzId")

#undef PROPERTY

}  // namespace zolt::print2
