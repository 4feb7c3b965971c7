#pragma once

#include "source/Battle/Skills/ISkill.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/CharacterSkillModel.h"
#include "source/Game/BattleData/TuneUpStatsData.h"

namespace Quib {

// A skill of a character, or a tune-up of his stats, in a list or alone. A tap tells more of it.
class CharacterStatsSkillsItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<const Battle::ISkill>> Skill;
  PropertyBinding<std::shared_ptr<const TuneUpStatsData>> TuneUpStat;
  PropertyBinding<std::string> Name, Description, SkillType;
  PropertyBinding<bool> IsUnlocked, IsActiveSkill, IsActiveTuneUp;
  PropertyBinding<Engine::Color> BackgroundColor, IconColor;
  PropertyBinding<int32_t> SkillLevel;  // 0: a stat

  void SetData(const Engine::Any& data) override;  // a CharacterSkillModel
  void ShowDetails();

 protected:
  std::shared_ptr<CharacterSkillModel> _entry;  // null: an empty place

 private:
  int32_t GetLevelFromId() const;
  DESCRIBED(CharacterStatsSkillsItemViewModel)
};

// What binds a character to others: a friendship, a rivalry, a nemesis.
class PersonalitySkillViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<const Battle::ISkill>> Skill;
  PropertyBinding<std::string> Name, SkillType;
  PropertyBinding<bool> IsUnlocked;

  void SetData(const Engine::Any& data) override;  // a CharacterSkillModel
  void ShowPersonalitySkillDetails();

 private:
  std::shared_ptr<CharacterSkillModel> _entry;
  DESCRIBED(PersonalitySkillViewModel)
};

}  // namespace Quib
