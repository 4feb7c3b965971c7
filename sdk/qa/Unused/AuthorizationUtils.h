#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Kestrix::Pandrel {

struct AuthorizationUtils {
  // What stands in the fragment of an address, if it has one. Several values of one key are joined by ",".
  static std::map<std::string, std::string> ParseQueryString(std::string_view query);
  static std::string Nonce();
  static std::string CodeChallenge();
  static std::string RandomDataBase64Url(uint32_t length);  // of so many bytes
};

}  // namespace Kestrix::Pandrel
