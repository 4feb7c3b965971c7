#pragma once

#include <string>

namespace Kestrix::Ads {

// Hashes the player's data, so that networks can recognise a player without receiving the data itself.
struct StringUtils {
  static std::string HashWithSHA1(const std::string& valueToHash);  // in upper-case digits
  static bool IsValidEmailAddress(const std::string& emailAddress);
  // Returns the same text for all spellings of an address.
  static std::string FormatEmailAddress(const std::string& emailAddress);
};

}  // namespace Kestrix::Ads
