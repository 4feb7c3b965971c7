#include "sdk/qa/Unused/AuthorizationUtils.h"

#include <ranges>

#include "engine/files/Crypto.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Pandrel {

std::map<std::string, std::string> AuthorizationUtils::ParseQueryString(std::string_view query) {
  std::map<std::string, std::string> members;
  query.remove_prefix(query.find('#') + 1);  // does nothing without a "#"
  for (const auto part : std::views::split(query, '&')) {
    const std::string_view text(part.begin(), part.end());
    const size_t end = text.find('=');
    if (end == std::string_view::npos) continue;
    std::string_view key = text.substr(0, end), value = text.substr(end + 1);
    key.remove_prefix(std::min(key.find_first_not_of("? "), key.size()));
    key = key.substr(0, key.find_last_not_of("? ") + 1);
    value = TextUtils::Trim(value.substr(0, value.find('=')));
    const auto [member, isNew] = members.emplace(key, value);
    if (!isNew) member->second += "," + std::string(value);
  }
  return members;
}

std::string AuthorizationUtils::RandomDataBase64Url(uint32_t length) {
  return Engine::Base64(Engine::RandomBytes(length), true);
}
std::string AuthorizationUtils::Nonce() { return Engine::Base64(Engine::RandomBytes(20)); }
std::string AuthorizationUtils::CodeChallenge() {
  return Engine::Base64(Engine::Digest("sha256", RandomDataBase64Url(32)), true);
}

}  // namespace Kestrix::Pandrel
