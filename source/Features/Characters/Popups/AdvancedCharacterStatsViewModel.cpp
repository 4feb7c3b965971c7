#include "source/Features/Characters/Popups/AdvancedCharacterStatsViewModel.h"

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterStatValuesModel.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Stage/CharacterStatsSkillsViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Values = AdvancedCharacterStatValuesModel;

DESCRIBE(AdvancedCharacterStatsViewModel, ViewModel, Character, Name, Description, Tags, TotalPowerTitle, Region,
         Archetype, TotalPower, Attack, Defense, Health, Speed, Piercing, CriticalDamage, CriticalDefense,
         DebuffResistance, DebuffAccuracy, StatsBoostPower, AttackBoost, DefenseBoost, HealthBoost, SpeedBoost,
         PiercingBoost, CriticalDamageBoost, CriticalDefenseBoost, DebuffResistanceBoost, DebuffAccuracyBoost,
         GadgetsBoostPower, AttackGadgetsTotalBoost, DefenseGadgetsTotalBoost, HealthGadgetsTotalBoost,
         SpeedGadgetsTotalBoost, PiercingGadgetsTotalBoost, CriticalDamageGadgetsTotalBoost,
         CriticalDefenseGadgetsTotalBoost, DebuffResistanceGadgetsTotalBoost, DebuffAccuracyGadgetsTotalBoost,
         IsPredefinedCharacter, IsUncollectable, ShowGadgets, SetDescriptionItemContexts, PersonalitySkills,
         MustUsePredefinedAttackerText, _skills, ClosePopup);

void AdvancedCharacterStatsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  The<StatBoostFacade>()->OnConfigUpdated.Add(Engine::Bind(this, [this] {
    if (IsShown() && !IsPredefinedCharacter) UpdateAttributes();
  }));
}

void AdvancedCharacterStatsViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto character = data.TryShare<CharacterDataInfo>();
  const auto attributes = data.TryShare<GICharacterAttributeData>();
  if (!character && !attributes) return;
  _attributes = attributes;
  _character = character ? character : The<CharacterFacade>()->GetCharacterByGameItemId(attributes->GameItem->Id());
}

void AdvancedCharacterStatsViewModel::OnShow() {
  ViewModel::OnShow();
  if (!_character) return;
  IsPredefinedCharacter = _attributes && _attributes->IsLent();
  IsUncollectable = _attributes && _attributes->GameItem->IsUncollectable();
  UpdateAttributes();
  DescribeFighter();
}
void AdvancedCharacterStatsViewModel::ClosePopup() { Quib::ClosePopup(*this); }

struct StatRow {
  PropertyBinding<std::string> AdvancedCharacterStatsViewModel::*Total, AdvancedCharacterStatsViewModel::*Boost,
      AdvancedCharacterStatsViewModel::*Gadgets;
  std::string Values::*TotalText, Values::*BoostText, Values::*GadgetsText;
};
static const StatRow _rows[] = {
    {&AdvancedCharacterStatsViewModel::TotalPower, &AdvancedCharacterStatsViewModel::StatsBoostPower,
     &AdvancedCharacterStatsViewModel::GadgetsBoostPower, &Values::Power, &Values::StatsBoostPower,
     &Values::GadgetsBoostPower},
#define STAT(name)                                            \
  {&AdvancedCharacterStatsViewModel::name,                    \
   &AdvancedCharacterStatsViewModel::name##Boost,             \
   &AdvancedCharacterStatsViewModel::name##GadgetsTotalBoost, \
   &Values::name,                                             \
   &Values::name##Boost,                                      \
   &Values::name##GadgetsTotalBoost}
    STAT(Attack),
    STAT(Defense),
    STAT(Health),
    STAT(Speed),
    STAT(Piercing),
    STAT(CriticalDamage),
    STAT(CriticalDefense),
    STAT(DebuffResistance),
    STAT(DebuffAccuracy)
#undef STAT
};

void AdvancedCharacterStatsViewModel::UpdateAttributes() {
  const auto texts = The<LocalizationService>();
  const auto strength = _attributes ? _attributes : _character->GetAttributes();
  const std::string& name = _character->GameItem->Name();
  Character = std::vector{strength};
  Name = GetLocalizedCharacterName(name);
  Description = Localized(name + "_short_description");
  TotalPowerTitle = Localized("character_screen_side_menu_power_stats");
  Region = _character->RegionData;

  const auto battleData = VadovDataProviderFactory::GetFactory();
  const auto data = battleData->GetCharacterDataProvider()->GetCharacterData(_character->GameItemId());
  Archetype = CharacterUtils::FindArchetypeSkill(*data, *battleData->GetSkillDataProvider());
  Tags = CharacterFacade::GetCharacterTags(*data, *_character, *texts);

  Values values;
  values.UpdateValues(*strength);
  for (const StatRow& row : _rows) {
    this->*row.Total = values.*row.TotalText;
    this->*row.Boost = values.*row.BoostText;
    this->*row.Gadgets = values.*row.GadgetsText;
  }
}

// Only for characters that the stage adds to the team: the player can't look them up elsewhere.
void AdvancedCharacterStatsViewModel::DescribeFighter() {
  PersonalitySkills.Clear();
  SetDescriptionItemContexts.Clear();
  ShowGadgets = false;
  if (!IsPredefinedCharacter) return;
  MustUsePredefinedAttackerText = Localized("pop_up_text_predefined_attacker_must_use", Name.Value());
  PersonalitySkills = CharacterStatsSkillsViewModel::ListPersonalitySkills(*_attributes);
  if (_skills) _skills->SetUpCharacter(_attributes);
  ShowGadgets = !_attributes->BattleGadgets.empty();
  if (ShowGadgets) SetDescriptionItemContexts = The<GadgetService>()->GetGadgetSetDescriptionItemContexts(*_attributes);
}

}  // namespace Quib
