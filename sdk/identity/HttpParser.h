#pragma once

#include "engine/core/Any.h"

namespace Kestrix::Identity {

using QueryMembers = Engine::OrderedMap<std::string, std::string>;  // decoded

struct HttpParser {
  // Parses the query of an address or of a request's first line, or a query alone; the latter needs its "?" if it may
  // contain another one. Throws FormatError for a part without "=".
  static QueryMembers ParseQueryString(std::string_view address);
  static std::string QueryString(const QueryMembers& members);
  static std::string WithoutQuery(const std::string& address);  // for logs; also removes the fragment
};

}  // namespace Kestrix::Identity
