#pragma once

#include "engine/core/Any.h"

namespace Kestrix::Identity {

using QueryMembers = Engine::OrderedMap<std::string, std::string>;  // decoded

struct HttpParser {
  // Of an address, of the first line of a request, or the query alone, with its "?" if there may be another one in it.
  // FormatError for a part without "=".
  static QueryMembers ParseQueryString(std::string_view address);
  static std::string QueryString(const QueryMembers& members);
  static std::string WithoutQuery(const std::string& address);  // for the log; nor with a fragment
};

}  // namespace Kestrix::Identity
