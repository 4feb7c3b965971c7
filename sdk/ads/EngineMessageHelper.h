#pragma once

#include <string>
#include <unordered_map>

namespace Kestrix::Ads {

// How a network tells of a reward: "currencyType&:&coins&,&amount&:&25". Pieces that can't be read are left out.
struct EngineMessageHelper {
  static std::unordered_map<std::string, std::string> MessageStringToDictionary(std::string_view message);
};

}  // namespace Kestrix::Ads
