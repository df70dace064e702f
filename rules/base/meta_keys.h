// What can be asked of a Datenart, its groups and its fields (meta_interfaces.h), and the kinds of fields.
#pragma once

#include <string_view>

namespace ostralrules_54_0 {

// Keys of IMetaEntity::getWert and getWertParams, grouped by who answers them and by the type that the
// boost::any then holds. A key that has no value for an entity answers an empty one.

// --- Datenart, group and field
// std::map<std::string, std::string>; with the name of one annotation as parameter its std::string
inline constexpr std::string_view KEY_Annotation = "Annotation";
// An annotation, without value, of fields that hold the taxpayer's tax number
inline constexpr std::string_view ANNOTATION_Steuernummer = "Steuernummer";

// --- Datenart
// std::string
inline constexpr std::string_view KEY_Datenart = "Datenart";
inline constexpr std::string_view KEY_Anwendung = "Anwendung";
inline constexpr std::string_view KEY_AppVersion = "AppVersion";
inline constexpr std::string_view KEY_Version = "Version";
inline constexpr std::string_view KEY_BranchUrsprung = "BranchUrsprung";
inline constexpr std::string_view KEY_VZ = "VZ";
inline constexpr std::string_view KEY_oXMLRootElementName = "oXMLRootElementName";
inline constexpr std::string_view KEY_oXMLSchemaSpecificationVersion = "oXMLSchemaSpecificationVersion";
inline constexpr std::string_view KEY_DVLNamespace = "DVLNamespace";
inline constexpr std::string_view KEY_AnhaengeNamespace = "AnhaengeNamespace";
inline constexpr std::string_view KEY_AnhaengeVersion = "AnhaengeVersion";
// bool; KEY_IndexFields tells whether any group has index fields
inline constexpr std::string_view KEY_VZbasiert = "VZbasiert";
inline constexpr std::string_view KEY_K7DV = "K7DV";
inline constexpr std::string_view KEY_oXMLRootGroupLevelAsRoot = "oXMLRootGroupLevelAsRoot";
inline constexpr std::string_view KEY_IndexFields = "IndexFields";
// char
inline constexpr std::string_view KEY_Dezimaltrenner = "Dezimaltrenner";
// std::vector<const IMetaContainer*>: the top level
inline constexpr std::string_view KEY_ContainerListe = "ContainerListe";
// const IXMLReader* and const IXMLWriter*
inline constexpr std::string_view KEY_XMLReader = "XMLReader";
inline constexpr std::string_view KEY_XMLWriter = "XMLWriter";

// --- Datenart, only with one std::string as parameter
// const IMetaFeld*, by path or UniqueName and by UniqueName; null for an unknown one
inline constexpr std::string_view KEY_MetaFeld = "MetaFeld";
inline constexpr std::string_view KEY_MetaFeldUnique = "MetaFeldEindeutig";
// const IMetaContainer*, by path; null for an unknown one
inline constexpr std::string_view KEY_MetaContainer = "MetaContainer";
// std::map<std::string, std::string> from path to value, by the name of an annotation
inline constexpr std::string_view KEY_ALL_AnnotatedEntities = "ALL_AnnotatedEntities";

// --- Group and field
// std::string: the last part of the path, and the path
inline constexpr std::string_view KEY_Name = "Name";
inline constexpr std::string_view KEY_PfadName = "PfadName";
// IndexVector: the highest occurrence per level
inline constexpr std::string_view KEY_MaxIndices = "MaxIndices";

// --- Group
// It answers KEY_ContainerListe, too, and KEY_IndexFields with a const std::vector<const IMetaFeld*>*, never
// null.
//
// Index
inline constexpr std::string_view KEY_MaxIndex = "MaxIndex";
inline constexpr std::string_view KEY_MaxUSB = "MaxUSB";
// std::vector<const IMetaFeld*>
inline constexpr std::string_view KEY_FelderListe = "FelderListe";
// const IMetaFeld*, may be null
inline constexpr std::string_view KEY_USBIndexFeld = "USBIndexFeld";

// --- Field
// std::string
inline constexpr std::string_view KEY_UniqueName = "UniqueName";
inline constexpr std::string_view KEY_CustomErrorMessageForRequired = "CustomErrorMessageForRequired";
inline constexpr std::string_view KEY_FormatKennzeichen = "FormatKennzeichen";
inline constexpr std::string_view KEY_Sonderdruck = "Sonderdruck";
inline constexpr std::string_view KEY_EingefuegtKennzeichen = "EingefuegtKennzeichen";
inline constexpr std::string_view KEY_VordruckZeilennummer = "VordruckZeilennummer";
// bool
inline constexpr std::string_view KEY_ExplicitlyMandatory = "ExplicitlyMandatory";
inline constexpr std::string_view KEY_IndexField = "IndexField";
inline constexpr std::string_view KEY_TransientField = "TransientField";
// char: the Datenart's KEY_Dezimaltrenner
inline constexpr std::string_view KEY_DezimalTrenner = "DezimalTrenner";
// std::int32_t; with parameters KEY_Validierung checks a value
inline constexpr std::string_view KEY_Validierung = "Validierung";
inline constexpr std::string_view KEY_MaxZeile = "MaxZeile";
inline constexpr std::string_view KEY_HierarchyLevel4UsbMapping = "HierarchyLevel4UsbMapping";
// const IMetaFeld*, may be null
inline constexpr std::string_view KEY_IndexFieldRequired4SbKzQuery = "IndexFieldRequired4SbKzQuery";
// std::map<IndexVector, std::pair<std::string, std::string>>
inline constexpr std::string_view KEY_SbKz = "SbKz";
// IndexVector
inline constexpr std::string_view KEY_SbKzRepetition1 = "SbKzRepetition1";
// Never with a value
inline constexpr std::string_view KEY_EnumerationFreitextBezeichnung = "EnumerationFreitextBezeichnung";
inline constexpr std::string_view KEY_InterneNr = "InterneNr";

// --- Field, and IFormatDefinition::getProperty
// std::string: one of feldtyp
inline constexpr std::string_view KEY_Feldtyp = "Feldtyp";
// std::int32_t
inline constexpr std::string_view KEY_MinLaenge = "MinLaenge";
inline constexpr std::string_view KEY_MaxLaenge = "MaxLaenge";
inline constexpr std::string_view KEY_Nachkommastellen = "Nachkommastellen";
// std::string: the date pattern as users read it, "TT.MM.JJJJ"
inline constexpr std::string_view KEY_Format = "Format";
// std::string
inline constexpr std::string_view KEY_WertWahr = "WertWahr";
inline constexpr std::string_view KEY_WertFalsch = "WertFalsch";
inline constexpr std::string_view KEY_Fehlertext = "Fehlertext";
inline constexpr std::string_view KEY_SValue = "SValue";
// std::vector<std::string>
inline constexpr std::string_view KEY_EnumerationWerte = "EnumerationWerte";
inline constexpr std::string_view KEY_EnumerationOberflaechenwerte = "EnumerationOberflaechenwerte";
// std::map<std::string, std::map<std::string, std::string>>: value, column, entry
inline constexpr std::string_view KEY_EnumerationCategoryValues = "EnumerationCategoryValues";

// Kinds of fields, as KEY_Feldtyp answers them, each named as its text.
namespace feldtyp {

inline constexpr std::string_view Zahl = "Zahl";
inline constexpr std::string_view GeldBetragOhneCent = "GeldBetragOhneCent";
inline constexpr std::string_view GeldBetragMitCent = "GeldBetragMitCent";
inline constexpr std::string_view String = "String";
inline constexpr std::string_view Enumeration = "Enumeration";
inline constexpr std::string_view NichtAbgeschlosseneEnumeration = "NichtAbgeschlosseneEnumeration";
inline constexpr std::string_view Datum = "Datum";
inline constexpr std::string_view DatumBereich = "DatumBereich";
inline constexpr std::string_view Ja = "Ja";
inline constexpr std::string_view JaNein = "JaNein";

// Predefined types, each with a verifier of its own.
inline constexpr std::string_view BIC = "BIC";
inline constexpr std::string_view Bundesfinanzamtsnummer = "Bundesfinanzamtsnummer";
inline constexpr std::string_view Bundessteuernummer = "Bundessteuernummer";
inline constexpr std::string_view DATUM_MMJJ = "DATUM_MMJJ";
inline constexpr std::string_view DATUM_TTMMJJ = "DATUM_TTMMJJ";
inline constexpr std::string_view deutscheUStIdNr = "deutscheUStIdNr";
inline constexpr std::string_view EMail = "EMail";
inline constexpr std::string_view EinheitswertAktenzeichen = "EinheitswertAktenzeichen";
inline constexpr std::string_view IBAN = "IBAN";
inline constexpr std::string_view IBANinternational = "IBANinternational";
inline constexpr std::string_view IDNr = "IDNr";
inline constexpr std::string_view Laenderkuerzel = "Laenderkuerzel";
inline constexpr std::string_view Steuernummer = "Steuernummer";
inline constexpr std::string_view StrafAktenzeichen = "StrafAktenzeichen";
inline constexpr std::string_view UStIdNr = "UStIdNr";
inline constexpr std::string_view WirtschaftsIdentifikationsnummer = "WirtschaftsIdentifikationsnummer";
inline constexpr std::string_view WirtschaftsIdentifikationsnummerU = "WirtschaftsIdentifikationsnummerU";

}  // namespace feldtyp

}  // namespace ostralrules_54_0
