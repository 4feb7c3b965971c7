#include "sdk/ads/Unused/StringUtils.h"

#include <regex>

#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix::Ads {

std::string StringUtils::HashWithSHA1(const std::string& valueToHash) {
  return Engine::ToUpper(Engine::Hex(Engine::Digest("sha1", valueToHash)));
}

bool StringUtils::IsValidEmailAddress(const std::string& emailAddress) {
  // Longer than any address; limits the regular expression, which needs stack memory for each character.
  static constexpr size_t longest = 320;
  static const std::string byte = R"(([0-1]?[0-9]{1,2}|25[0-5]|2[0-4][0-9]))";
  static const std::regex pattern(R"((([\w-]+\.)+[\w-]+|([a-zA-Z]|[\w-]{2,}))@()" + byte + R"((\.)" + byte +
                                  R"(){3}|([a-zA-Z]+[\w-]+\.)+[a-zA-Z]{2,4}))");
  return emailAddress.size() <= longest && std::regex_match(emailAddress, pattern);
}

std::string StringUtils::FormatEmailAddress(const std::string& emailAddress) {
  std::string address = Engine::ToLower(emailAddress);
  std::erase_if(address, [](char letter) { return letter == ' ' || letter == '\t'; });
  const std::string& domain = PublisherConfig::GetConfig().LooseMailDomain;
  if (domain.empty() || !address.ends_with(domain)) return address;
  std::string name = address.substr(0, std::min(address.find('@'), address.find('+')));
  std::erase(name, '.');
  return name + domain;
}

}  // namespace Kestrix::Ads
