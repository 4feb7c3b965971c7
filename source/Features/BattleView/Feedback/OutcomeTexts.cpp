#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/BattleView/Feedback/EOutcomeModifier.h"

namespace Quib {

std::string LocalizationService::GetLocalizedOutcomeModifier(EOutcomeModifier modifier) {
  switch (modifier) {
    case EOutcomeModifier::CriticalHit:
      return Localize("info_effect_critical_hit");
    case EOutcomeModifier::Dodge:
      return Localize("info_effect_dodge");
    case EOutcomeModifier::Miss:
      return Localize("info_effect_miss");
    default:
      return Localize("info_effect_none");
  }
}

}  // namespace Quib
