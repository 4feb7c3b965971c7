#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Skills/Effects.h"

namespace Quib::Battle {

struct NewVadovEffectFactory {
  // Returns null for the names "" and "none". Throws ArgumentError.
  static std::unique_ptr<const BaseEffect> CreateEffect(std::string_view conditionContent, std::string_view effectName,
                                                        std::string_view durationContent,
                                                        std::string_view chanceContent, std::string_view powerContent,
                                                        std::string_view targetContent, std::string_view parameter,
                                                        std::string_view feedbackStepContent);
  static std::vector<std::string> GetPhrases();
  // "vfx:a,icon:b,sideicon:c"
  static bool TryParseSpecialBuffParam(std::string_view param, std::string& vfx, std::string& icon,
                                       std::string& sideIcon);
};

}  // namespace Quib::Battle
