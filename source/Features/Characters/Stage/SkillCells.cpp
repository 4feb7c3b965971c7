#include "source/Features/Characters/Stage/SkillCells.h"

#include <charconv>

namespace Quib {

DESCRIBE(CharacterStatsSkillsItemViewModel, ViewModel, Skill, TuneUpStat, Name, Description, SkillType, IsUnlocked,
         IsActiveSkill, IsActiveTuneUp, BackgroundColor, IconColor, SkillLevel, ShowDetails);
DESCRIBE(PersonalitySkillViewModel, ViewModel, Skill, Name, SkillType, IsUnlocked, ShowPersonalitySkillDetails);

void CharacterStatsSkillsItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  _entry = data.TryShare<CharacterSkillModel>();
  if (!_entry) return;
  Skill = _entry->Skill;
  TuneUpStat = _entry->TuneUpStat;
  Name = _entry->Name;
  Description = _entry->Description;
  SkillType = _entry->SkillType;
  IsUnlocked = _entry->IsUnlocked;
  IsActiveSkill = _entry->IsActiveSkill();
  IsActiveTuneUp = _entry->IsActiveStat();
  BackgroundColor = _entry->BackgroundColor();
  IconColor = _entry->IconColor();
  SkillLevel = _entry->Skill ? GetLevelFromId() : 0;
}

// The level is the number at the end of the id, before any quotation marks. Without one it is the skill's version.
int32_t CharacterStatsSkillsItemViewModel::GetLevelFromId() const {
  std::string_view id = _entry->Id();
  id = id.substr(0, id.find_last_not_of('"') + 1);
  const size_t digits = id.find_last_not_of("0123456789") + 1;
  int32_t level = 1;
  const std::string_view number = digits < id.size() ? id.substr(digits) : _entry->Skill->SkillVersion;
  std::from_chars(number.data(), number.data() + number.size(), level);
  return level;
}

void CharacterStatsSkillsItemViewModel::ShowDetails() {
  if (_entry) _entry->ShowDetails();
}

void PersonalitySkillViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  _entry = data.TryShare<CharacterSkillModel>();
  if (!_entry) return;
  Skill = _entry->Skill;
  Name = _entry->Name;
  SkillType = _entry->SkillType;
  IsUnlocked = _entry->IsUnlocked;
}
void PersonalitySkillViewModel::ShowPersonalitySkillDetails() {
  if (_entry) _entry->ShowDetails();
}

}  // namespace Quib
