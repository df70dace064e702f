#!/usr/bin/env python3
"""Prints character_table.inc: which characters the library knows, and what Unicode 14 says about them."""

import sys
import unicodedata

KNOWN = """
0009-000A 000D 0020-007E 00A0-00AC 00AE-017E 0187-0188 018F 0192 0197 01A0-01A1 01AF-01B0 01B7 01CD-01DC
01DE-01DF 01E2-01F0 01F4-01F5 01F8-01FF 0212-0213 0218-021B 021E-021F 0227-0233 0259 0268 0292 02B0 02B3
02B9-02BA 02BE-02BF 02C6 02C8 02CC 02DC 02E2 0300-0302 0304 0306-0308 030B-030D 0310 0315 031B 0323 0325-0328
0331 035F 0386 0388-038A 038C 038E-03A1 03A3-03CE 040D 0410-042A 042C 042E-044A 044C 044E-044F 045D 1D48 1D57
1E02-1E03 1E06-1E07 1E0A-1E11 1E17 1E1C-1E2B 1E2F-1E37 1E3A-1E3B 1E40-1E49 1E52-1E5B 1E5E-1E63 1E6A-1E6F
1E80-1E87 1E8C-1E97 1E9E 1EA0-1EF9 2018-201A 201C-201E 2020-2021 2026 2030 2032-2033 2039-203A 2070 2074-2079
207F-2089 20AC 2122 221E 2264-2265
"""

ALLOWED = """
0020-007E 00A1-00A3 00A5 00A7 00AA-00AC 00AE-00B3 00B5 00B9-00BB 00BF-00FF 0152-0153 0160-0161 0178 017D-017E
20AC
"""

# Letters that change their case; the others keep it.
WITH_CASE = """
0041-005A 0061-007A 00C0-00D6 00D8-00DE 00E0-00F6 00F8-0107 010A-011B 011E-0123 0126-012F 0134-0137 0139-0148
014A-015B 015E-016B 016E-017E 018F 01A0-01A1 01AF-01B0 01B7 01CD-01D4 01DE-01DF 01E4-01EF 01F4-01F5 01FA-01FF
0212-0213 0218-021B 021E-021F 0227-0233 0259 0268 0292 1E02-1E03 1E06-1E07 1E0A-1E11 1E17 1E1C-1E2B 1E2F-1E37
1E3A-1E3B 1E40-1E49 1E52-1E5B 1E5E-1E63 1E6A-1E6F 1E80-1E87 1E8C-1E95 1E9E 1EA0-1EAB 1EAD-1EF9
"""

CLASSES = {"C": "kControl", "N": "kNumber", "P": "kPunctuation", "L": "kLetter", "S": "kSymbol",
           "Z": "kSeparator", "M": "kMark"}

CATEGORIES = {"Cc": "kControl", "Nd": "kDecimalDigit", "Lu": "kUpperCaseLetter", "Ll": "kLowerCaseLetter",
              "Lm": "kModifier", "Sk": "kModifier", "Sm": "kMathematicalSymbol", "Pi": "kInitialQuote",
              "Pf": "kFinalQuote", "Sc": "kCurrencySymbol", "Zs": "kSpace", "Ps": "kOpeningPunctuation",
              "Pe": "kClosingPunctuation", "Pd": "kDash", "Pc": "kConnector", "Mn": "kNonSpacingMark"}


def code_points(ranges):
    for part in ranges.split():
        first, _, last = part.partition("-")
        yield from range(int(first, 16), int(last or first, 16) + 1)


def latin9(character):
    if character == "\u00a0":
        return 0
    return (character.encode("iso-8859-15", "ignore") or b"\0")[0]


def decomposition(character):
    parts = unicodedata.decomposition(character)
    if not parts or parts.startswith("<"):
        return ""
    utf8 = "".join(chr(int(part, 16)) for part in parts.split()).encode()
    return ", ".join(f"'\\x{byte:02X}'" for byte in utf8)


def row(code_point, allowed, with_case):
    character = chr(code_point)
    general = unicodedata.category(character)
    partner = ord(character.swapcase()) if code_point in with_case else 0
    fields = [f"0x{code_point:04X}", "Class::" + CLASSES[general[0]],
              "Category::" + CATEGORIES.get(general, "kOther"), f"0x{latin9(character):02X}",
              "true" if code_point in allowed else "false", f"0x{partner:04X}",
              "{" + decomposition(character) + "}"]
    return "{" + ", ".join(fields) + "},"


def main():
    if unicodedata.unidata_version != "14.0.0":
        sys.exit(f"needs Unicode 14, this Python has {unicodedata.unidata_version}")
    allowed, with_case = set(code_points(ALLOWED)), set(code_points(WITH_CASE))
    print("// Printed by character_table.py: the fields of CharacterEntry, in the order of the code points.")
    for code_point in code_points(KNOWN):
        print(row(code_point, allowed, with_case))


main()
