#include "source/Features/Characters/CharacterSkillModel.h"

#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/Attributes/GICharacterAttributeData.h"
#include "source/Game/BattleData/TuneUpStatsData.h"

namespace Quib {

CharacterSkillModel::CharacterSkillModel(std::shared_ptr<const Battle::ISkill> skill,
                                         const GICharacterAttributeData& owner, LocalizationService& texts,
                                         bool isBasicAttack)
    : Skill(std::move(skill)), IsBasicAttack(isBasicAttack) {
  if (!Skill) return;
  Name = texts.GetSkillName(Skill->Name, Skill->SkillVersion);
  Description = texts.GetSkillDescription(Skill->Name, Skill->SkillVersion, owner);
  SkillType = texts.GetSkillTypeDescription(Skill->SkillType, isBasicAttack);
}

CharacterSkillModel::CharacterSkillModel(std::shared_ptr<const TuneUpStatsData> tuneUpStat, LocalizationService& texts)
    : TuneUpStat(std::move(tuneUpStat)) {
  if (!TuneUpStat) return;
  Name = texts.Localize(TuneUpStat->Name);
  Description = texts.GetStatDescription(TuneUpStat->Name);
  SkillType = texts.Localize("char_advanced_stats");
}

}  // namespace Quib
