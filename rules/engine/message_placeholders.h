// The placeholders in messages of rules.
#pragma once

#include <string>
#include <string_view>

namespace ostralrules_54_0 {

class IterationState;
class ValidationContext;

// The message of a finding for the state in which the rule found it. Between dollar signs it may hold
//
//   Ort_4@-2@1@e          a field: its path, again between dollar signs, for whoever shows the message
//   Ort_4@-2@1@e.Wert     its value as the payload has it; of an absent field how its format shows zero
//   Ort_4@-2@1@e->Spalte  the entry of a column of its value table
//   index(Feld).Wert, index(Feld)->Spalte   the same of the key field of the state's group
//   #2                    the occurrence at level 2 of the paths, counted from 0
//   #Zeile_1@-2@1@-4#"A"  the occurrence that a reference selects; "?" when there is none
//   #1+3, #1-3            the state's last occurrence, moved; the first number is not read
//   #Usb                  the number of the context
//   #LfdNr.AnlageNBez     which of two spouses the first occurrence stands for
//   nothing               a dollar sign
//
// References are written as FieldReference::parseReference reads them; what cannot be read or bound throws.
// `keepMappedId`: fields are named with the payload's context number in place of the run's.
std::string expandRuleMessage(const ValidationContext& context, const IterationState& state,
                              std::string_view message, bool keepMappedId);

}  // namespace ostralrules_54_0
