// The text about a character's synergies in the log of a battle.

#include "engine/core/Time.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static std::string Describe(const SynergyModel& synergy, const std::string& characterName, CharacterDataInfo* owner) {
  const auto data = VadovDataProviderFactory::GetFactory();
  const auto skill = data ? data->GetSkillDataProvider()->GetSkill(synergy.SynergyData->SkillId) : nullptr;
  const std::string line = "\n             * ";
  std::string text =
      line + Localized("ui_text_synergy_popup_header_1") + ": '" + GetLocalizedCharacterName(characterName) + "'";
  text += line + Localized("ui_text_synergy_popup_header_2") + ": '" +
          (skill ? GetSkillDescription(skill->Id, skill->SkillVersion,
                                       owner ? *owner->GetAttributes() : CharacterAttributeData::Default())
                 : "") +
          "'";
  text += line + Localized("ui_text_synergy_popup_header_3") + ": ";
  for (const auto& [tag, count] : synergy.TriggerTagsCount) { text += "\n                 - '" + Localized(tag) + "'"; }
  return text + line + "Skill Information: " + (skill ? skill->ToString() : "") + synergy.ToString();
}

std::string TeamSelectionFacade::DescribeSynergies(const std::string& characterId) const {
  std::string text = "\n     - Synergies Available:";
  // Another thread may be replaying an earlier battle, whose characters aren't those of _synergyManager.
  const auto received =
      Engine::IsMainThread() ? _synergyManager->GetReceivedSynergies(characterId) : SynergyManager::Synergies();
  if (received.empty()) return text + "\n         + This character has NO synergy data.";

  const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(characterId);
  bool isAnyTriggered = false;
  for (size_t i = 0; i < received.size(); ++i) {
    if (received[i]->IsTriggerEmpty()) continue;
    isAnyTriggered = true;
    const std::string owner = _synergyManager->GetSkillOwnerIdBySynergyHashId(received[i]->SynergyData->SynergyHashId);
    text += "\n         + Synergy " + std::to_string(i + 1) + ":" +
            Describe(*received[i], character ? character->Name() : "",
                     owner.empty() ? nullptr : _characterFacade->GetCharacterByGameItemId(owner).get());
  }
  if (isAnyTriggered) return text;
  return text + "\n         + This character has synergy data, but none of it was triggered in this battle.";
}

}  // namespace Quib
