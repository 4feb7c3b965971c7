#pragma once

#include "source/Battle/Skills/ISkill.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/CharacterSkillModel.h"
#include "source/Game/BattleData/TuneUpStatsData.h"

namespace Quib {

// A character's skill, or a tune-up of its stats. A tap explains it.
class CharacterStatsSkillsItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<const Battle::ISkill>> Skill;
  PropertyBinding<std::shared_ptr<const TuneUpStatsData>> TuneUpStat;
  PropertyBinding<std::string> Name, Description, SkillType;
  PropertyBinding<bool> IsUnlocked, IsActiveSkill, IsActiveTuneUp;
  PropertyBinding<Engine::Color> BackgroundColor, IconColor;
  PropertyBinding<int32_t> SkillLevel;  // 0: it is a stat

  void SetData(const Engine::Any& data) override;  // a CharacterSkillModel
  void ShowDetails();

 protected:
  std::shared_ptr<CharacterSkillModel> _entry;  // null: the place is empty

 private:
  int32_t GetLevelFromId() const;
  DESCRIBED(CharacterStatsSkillsItemViewModel)
};

// A skill that depends on certain other characters: a friendship, a rivalry or a nemesis.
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
