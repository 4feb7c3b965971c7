#include "source/Features/Gadgets/Details/GadgetSetLines.h"

#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsConstants.h"
#include "source/Features/Gadgets/SetIfChanged.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetSetDescriptionViewModel, ViewModel, Count, Description, BadgeColor, IsRestrictedEffect,
         _lockedBonusColor, _unlockedBonusColor);
DESCRIBE(GadgetSetDescriptionItemViewModel, ViewModel, GadgetSetIconPath, GadgetSetName, GadgetSetCount,
         DescriptionContexts, CharacterGadgetSetInjectedSkills);

void GadgetSetDescriptionViewModel::SetData(const Engine::Any& data) {
  const auto* line = data.As<GadgetSetDescriptionContext>();
  if (!line) return;
  Count = line->Count;
  Description = line->Description;
  BadgeColor = line->IsBonusLocked ? _lockedBonusColor : _unlockedBonusColor;
  IsRestrictedEffect = line->IsRestrictedEffect;
}

void GadgetSetDescriptionItemViewModel::SetData(const Engine::Any& data) {
  const auto* worn = data.As<GadgetSetDescriptionItemContext>();
  if (!worn) return;
  SetIfChanged(GadgetSetIconPath, worn->GadgetSet->GetGadgetSetIconPath(*The<GameItemFacade>()));
  GadgetSetName = Localized(worn->GadgetSet->GetLocalizationKey("TITLE"));
  GadgetSetCount = Localized("set_equipped", worn->CurrentCount, GadgetsConstants::GADGETS_SLOTS_SIZE);
  DescriptionContexts = The<GadgetService>()->GetSingleGadgetSetDescriptionsContexts(
      *worn->GadgetSet, worn->CurrentCount, worn->CurrentBaseCount, worn->CharacterId, false, worn->OnlyShowSkills);
  CharacterGadgetSetInjectedSkills = worn->CharacterInjectedSkills;
}

}  // namespace Quib
