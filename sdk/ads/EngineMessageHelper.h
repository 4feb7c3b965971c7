#pragma once

#include <string>
#include <unordered_map>

namespace Kestrix::Ads {

// Parses the format in which networks report a reward: "currencyType&:&coins&,&amount&:&25". Invalid parts are skipped.
struct EngineMessageHelper {
  static std::unordered_map<std::string, std::string> MessageStringToDictionary(std::string_view message);
};

}  // namespace Kestrix::Ads
