#include "rules/verifiers/email.h"

#include <algorithm>
#include <vector>

#include "rules/base/pattern.h"
#include "rules/base/text.h"

namespace ostralrules_54_0 {

namespace {

// A line with the version, then one domain a line, in capitals and sorted.
constexpr std::string_view kTopLevelDomains =
#include "rules/verifiers/tlds.inc"
    ;

bool isTopLevelDomain(std::string_view domain) {
  static const std::vector<std::string> domains =
      splitAtChar(toLowerCopy(kTopLevelDomains.substr(kTopLevelDomains.find('\n') + 1)), '\n');
  return std::ranges::binary_search(domains, toLowerCopy(domain));
}

}  // namespace

FehlerId EMailVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  static const Pattern address(
      R"([a-zA-Z0-9.!#$%&'*+/=?^_`{|}~-]+@)"
      R"([a-zA-Z0-9](?:[a-zA-Z0-9-]{0,61}[a-zA-Z0-9])?(?:\.[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,61}[a-zA-Z0-9])?)*)");
  if (!address.matches(wert)) return FehlerId::email;
  // A domain of one label is its own top-level domain.
  return isTopLevelDomain(wert.substr(wert.find_last_of("@.") + 1)) ? FehlerId::keiner : FehlerId::email;
}

}  // namespace ostralrules_54_0
