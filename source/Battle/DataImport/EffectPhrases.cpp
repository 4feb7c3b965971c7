#include "source/Battle/DataImport/EffectPhrases.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

std::unique_ptr<const BaseEffect> NewVadovEffectFactory::CreateEffect(
    std::string_view conditionContent, std::string_view effectName, std::string_view durationContent,
    std::string_view chanceContent, std::string_view powerContent, std::string_view targetContent,
    std::string_view parameter, std::string_view feedbackStepContent) {
  Engine::NotBuilt("NewVadovEffectFactory::CreateEffect");
}
bool NewVadovEffectFactory::TryParseSpecialBuffParam(std::string_view param, std::string& vfx, std::string& icon,
                                                     std::string& sideIcon) {
  Engine::NotBuilt("NewVadovEffectFactory::TryParseSpecialBuffParam");
}

}  // namespace Quib::Battle
