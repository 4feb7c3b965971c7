#pragma once

#include <string>

namespace Kestrix::Ads {

// Hashes of the player's data, by which networks recognise a player without learning the data itself.
struct StringUtils {
  static std::string HashWithSHA1(const std::string& valueToHash);  // capital digits
  static bool IsValidEmailAddress(const std::string& emailAddress);
  // The same for all ways of writing one address.
  static std::string FormatEmailAddress(const std::string& emailAddress);
};

}  // namespace Kestrix::Ads
