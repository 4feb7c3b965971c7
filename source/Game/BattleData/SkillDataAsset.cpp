/*
 * Parses the stored records of a group into the skills that a battle uses.
 */
#include "source/Game/BattleData/SkillDataAsset.h"

#include "source/Battle/DataImport/SkillFileParser.h"

namespace Quib {

DESCRIBE(SkillDataAsset, Engine::DataAsset, SkillList);

std::vector<std::shared_ptr<const Battle::ISkill>> SkillDataAsset::GetSkillData() const {
  std::vector<std::shared_ptr<const Battle::ISkill>> skills;
  for (const Battle::JsonSkillData& data : SkillList) {
    // The parser gets the whole group with each record. Records that give no skill are left out,
    // so the result can be shorter than SkillList.
    if (auto skill = Battle::JsonSkillFileParser::ParseSkill(data, SkillList)) skills.push_back(std::move(skill));
  }
  return skills;
}

}  // namespace Quib
