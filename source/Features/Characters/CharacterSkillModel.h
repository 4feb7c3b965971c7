#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace Quib {

namespace Battle {
struct ISkill;
}
class GICharacterAttributeData;
struct TuneUpStatsData;

// A line of text about what an upgrade adds to a skill.
struct UpgradeSkill {
  std::string UpgradeDescription;
  bool IsUnlocked = false;
};

// A character's skill for screens, or a tune-up of its stats. With neither it is an empty place in a list.
struct CharacterSkillModel : Engine::Object, std::enable_shared_from_this<CharacterSkillModel> {
  std::shared_ptr<const Battle::ISkill> Skill;
  std::shared_ptr<const TuneUpStatsData> TuneUpStat;
  std::string Name, Description, SkillType;
  std::vector<UpgradeSkill> UpgradeSkills;  // always empty: the game has no such texts
  bool IsBasicAttack = false;
  bool IsUnlocked = false;  // whether the character has it already

  CharacterSkillModel(std::shared_ptr<const Battle::ISkill> skill, const GICharacterAttributeData& owner,
                      bool isBasicAttack);
  explicit CharacterSkillModel(std::shared_ptr<const TuneUpStatsData> tuneUpStat);

  bool IsValid() const { return Skill != nullptr; }
  bool IsActiveSkill() const;
  bool IsActiveStat() const { return TuneUpStat != nullptr; }
  const std::string& Id() const;          // "": it is an empty place
  Engine::Color BackgroundColor() const;  // the icon's colour; grey while locked
  Engine::Color IconColor() const;
  void SetIsBasicAttack(bool isBasicAttack);
  void ShowDetails();  // opens the popup that describes it
};

}  // namespace Quib
