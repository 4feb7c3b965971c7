#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

namespace Battle {
struct ISkill;
}
class GICharacterAttributeData;
class LocalizationService;
struct TuneUpStatsData;

// A skill of a character as screens tell of it, or a tune-up of his stats. Without either it is an empty place.
struct CharacterSkillModel : Engine::Object {
  std::shared_ptr<const Battle::ISkill> Skill;
  std::shared_ptr<const TuneUpStatsData> TuneUpStat;
  std::string Name, Description, SkillType;
  bool IsBasicAttack = false;

  CharacterSkillModel(std::shared_ptr<const Battle::ISkill> skill, const GICharacterAttributeData& owner,
                      LocalizationService& texts, bool isBasicAttack);
  CharacterSkillModel(std::shared_ptr<const TuneUpStatsData> tuneUpStat, LocalizationService& texts);
};

}  // namespace Quib
