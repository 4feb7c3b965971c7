#include "sdk/identity/HttpParser.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Kestrix::Identity {

QueryMembers HttpParser::ParseQueryString(std::string_view address) {
  address = address.substr(0, address.find(" HTTP"));
  address.remove_prefix(address.find('?') + 1);  // without one: npos + 1 is 0
  QueryMembers members;
  for (size_t start = 0; start < address.size();) {
    size_t end = std::min(address.find('&', start), address.size());
    std::string_view part = address.substr(start, end - start);
    size_t middle = part.find('=');
    if (middle == std::string_view::npos) throw Engine::FormatError("A part of the query has no value.");
    auto [member, isNew] = members.emplace(Engine::UnescapeUrl(part.substr(0, middle)), "");
    member->second += (isNew ? "" : ",") + Engine::UnescapeUrl(part.substr(middle + 1));
    start = end + 1;
  }
  return members;
}

std::string HttpParser::QueryString(const QueryMembers& members) {
  std::string query;
  for (const auto& [name, value] : members) {
    query += (query.empty() ? "?" : "&") + name + "=" + Engine::EscapeUrl(value);
  }
  return query;
}

std::string HttpParser::WithoutQuery(const std::string& address) {
  return address.substr(0, address.find_first_of("?#"));
}

}  // namespace Kestrix::Identity
