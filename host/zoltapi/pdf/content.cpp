/*
 * Puts together the texts that an entry or a section shows, from label, line number, unit and
 * heading. Labels lose their line feeds on the way, while the text of an entry keeps them.
 * dropHeading() changes its section; the others return new texts.
 */
#include "host/zoltapi/pdf/content.h"

#include <algorithm>
#include <utility>

#include "util/text.h"

namespace zolt::host::pdf {

namespace {

// Labels break where their column ends, wherever a template has line feeds.
std::string withoutLineFeeds(std::string label) {
  std::ranges::replace(label, '\n', ' ');
  return label;
}

}  // namespace

std::string Entry::labelWithZeile() const {
  return withoutLineFeeds(zeile.empty() ? label : "Zeile " + zeile + " " + label);
}

std::string Entry::tableLabel(bool withZeile) const {
  return withoutLineFeeds((withZeile ? labelWithZeile() : label) + (einheit.empty() ? "" : " in " + einheit));
}

std::string Entry::textWithEinheit() const { return einheit.empty() ? text : text + " " + einheit; }

void Section::dropHeading() {
  // There must be an entry: the heading goes into the label of the first.
  std::string& label = entries.front().label;
  const std::string was = std::exchange(heading, {});
  if (util::contains(was, label)) {
    label = was;
  } else if (!util::contains(label, was)) {
    label = was + ": " + label;
  }
}

std::string Section::nameOfSum() const {
  Entry entry = entries.front();
  const bool saysWhat = util::contains(heading, " ");
  // A heading of several words says more than a label that lacks it: "Summe der Beträge" replaces
  // "Summe".
  if (entry.label.empty() || (saysWhat && !util::contains(entry.label, heading))) entry.label = heading;
  return entry.labelWithZeile();
}

std::string Section::nameOfOccurrence() const {
  if (nummer.empty()) return {};
  if (heading.starts_with(nummer + ". ")) return heading;
  const std::size_t bracket = heading.find("(" + nummer + ". ");
  if (bracket == std::string::npos || !heading.ends_with(')')) return {};
  // In "Teil III (2. Betrieb: Druckerei)" the bracket is at 9 of 32 characters, which leaves 21
  // between the two brackets.
  return heading.substr(bracket + 1, heading.size() - bracket - 2);
}

}  // namespace zolt::host::pdf
