#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Kestrix::Pandrel {

struct AuthorizationUtils {
  // Parses the fragment of an address, or the whole text if there is none. Several values of one key are joined with
  // ",".
  static std::map<std::string, std::string> ParseQueryString(std::string_view query);
  static std::string Nonce();
  static std::string CodeChallenge();
  static std::string RandomDataBase64Url(uint32_t length);  // length in bytes
};

}  // namespace Kestrix::Pandrel
