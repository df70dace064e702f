/*
 * Puts the English messages of the parser into German and works out the place of an error. A table
 * pairs regular expressions with German sentences, and translateParserMessage applies the first
 * row that matches. placeOf uses the same translation to recognise errors about bytes that are not
 * UTF-8; for these it counts lines and columns in the source itself instead of taking the parser's
 * numbers.
 */
#include "util/xml/parser_messages.h"

#include <boost/locale/utf.hpp>

#include "util/regex.h"
#include "util/text.h"
#include "util/xml/encoding.h"

namespace zolt::util::xml {

namespace {

namespace utf = boost::locale::utf;

// Also a marker: placeOf compares a whole translated message with it. The pattern that leads here
// must therefore cover the complete message, since any text left before or after the match would
// make the comparison fail.
constexpr const char* kNotUtf8 = "Die Daten sind nicht in UTF-8 geschrieben";

// The star stands for what the pattern has in brackets.
constexpr struct {
  // Has one capturing group if the German text has a star. Other brackets are written (?:...), so
  // that they do not take the place of group 1.
  const char* pattern;
  const char* german;
} kMessages[] = {
    {"expected end of tag '(.*)'", "Hier muss erst das Element '*' enden"},
    {"input ended before all started tags were ended; last tag started is '(.*)'",
     "Die Daten enden mitten im Element '*'"},
    {"unexpected end of input", "Die Daten enden mitten in einem Element"},
    {"comment or processing instruction expected", "Neben dem äußersten Element darf nichts stehen"},
    {"invalid content after root element's end tag", "Neben dem äußersten Element darf nichts stehen"},
    {"invalid document structure", "Es fehlt ein äußerstes Element"},
    {"XML or TEXT declaration must start at line 1, column 1", "Vor der XML-Deklaration darf nichts stehen"},
    {"processing instruction cannot start with 'xml'", "Eine XML-Deklaration darf nur am Anfang stehen"},
    {"unsupported XML version '(.*)'", "XML * ist nicht bekannt"},
    {"(?s)(?:invalid XML encoding declaration|unable to create converter for) '(.*)'(?: encoding)?",
     "Das Encoding '*' ist nicht bekannt"},
    {"unable to decode first line in entity '.*'",
     "Die XML-Deklaration am Anfang braucht gerade Anführungszeichen"},

    {"expected entity name for reference", "Ein & im Text muss &amp; heißen"},
    {"unterminated entity reference '(.*)'",
     "Hinter &* fehlt ein Semikolon; ein & im Text muss &amp; heißen"},
    {"entity '(.*)' not found", "&*; ist nicht bekannt"},
    {"'(.*)' is not a valid digit for the specified radix",
     "Im Verweis auf ein Zeichen fehlt vor '*' ein Semikolon"},
    {"invalid character reference", "Das Zeichen, auf das verwiesen wird, ist nicht zulässig"},
    {"invalid character (0x[0-9A-F]*)", "Das Zeichen * ist nicht zulässig"},
    {"(?s)(?:invalid byte|irregular byte|exceeded byte limit).* sequence", kNotUtf8},
    {"']]>' sequence is not allowed in character data", "]]> im Text muss ]]&gt; heißen"},

    {"element name expected", "Hinter < fehlt der Name eines Elements; ein < im Text muss &lt; heißen"},
    {"unterminated start tag '(.*)'", "Hinter <* fehlt >; ein < im Text muss &lt; heißen"},
    {"unterminated end tag '(.*)'", "Hinter </* fehlt >"},
    {"prefix '(.*)' can not be resolved to namespace URI", "Das Präfix '*' ist nicht deklariert"},
    {"attribute '(.*)' is already specified for element '.*'", "Das Attribut '*' steht mehrmals da"},
    {"attribute name expected", "Hier fehlt der Name eines Attributs"},
    {"whitespace expected", "Hier fehlt ein Leerzeichen"},
    {"equal sign expected", "Hinter dem Namen eines Attributs fehlt ="},
    {"(?:attribute value|quoted string) expected",
     "Der Wert eines Attributs muss in geraden Anführungszeichen stehen"},
    {"'<' character cannot be used in attribute value '(.*)'; use &lt; instead",
     "Im Attribut '*' fehlt ein Anführungszeichen, oder ein < muss &lt; heißen"},

    {"unterminated comment", "Einem Kommentar fehlt das Ende"},
    {"'--' sequence is illegal in comment", "In einem Kommentar darf -- nicht stehen"},
    {"expected comment or CDATA section", "Hinter <! fehlt ein Kommentar oder CDATA-Abschnitt"},
    {"unterminated CDATA section", "Einem CDATA-Abschnitt fehlt das Ende"},
};

}  // namespace

// The order of the rows counts, as the first match ends the search. Text around the match is kept.
// For example "expected end of tag 'b'" matches the first row, group 1 is b, and the result is
// "Hier muss erst das Element 'b' enden".
std::string translateParserMessage(const std::string& text) {
  for (const auto& message : kMessages) {
    const Regex pattern(message.pattern, false);
    RegexMatchIterator match(pattern, text);
    if (match.next())
      return match.prefix() + replaceAllText(message.german, "*", match.group(1)) + match.suffix();
  }
  return text;
}

std::string placeOf(const xercesc::SAXParseException& error, std::string_view source) {
  XMLFileLoc line = error.getLineNumber();
  XMLFileLoc column = error.getColumnNumber();
  // Depends on the table: if the row for invalid bytes is changed, this has to recognise its
  // result still.
  if (translateParserMessage(toUtf8(error.getMessage())) == kNotUtf8) {
    line = column = 1;
    for (auto next = source.begin(); next != source.end();) {
      // Moves next behind the character that it decodes. A sequence cut off by the end of the
      // source is no valid code point either, so it stops the count just as a wrong byte does.
      const auto character = utf::utf_traits<char>::decode(next, source.end());
      if (!utf::is_valid_codepoint(character)) break;
      ++column;
      if (character == '\n') {
        ++line;
        column = 1;
      }
    }
  }
  return "Zeile " + std::to_string(line) + " Spalte " + std::to_string(column);
}

}  // namespace zolt::util::xml
