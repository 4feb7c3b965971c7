#pragma once

#include <string>

namespace Kestrix::Ads {

// By what networks know a player without being told who he is.
struct StringUtils {
  static std::string HashWithSHA1(const std::string& valueToHash);  // capital digits
  static bool IsValidEmailAddress(const std::string& emailAddress);
  // The same for all ways of writing one address.
  static std::string FormatEmailAddress(const std::string& emailAddress);
};

}  // namespace Kestrix::Ads
