#include "source/Features/Characters/CharacterSkillModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/SkillIconSetup.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/TuneUpStatsData.h"

namespace Quib {

CharacterSkillModel::CharacterSkillModel(std::shared_ptr<const Battle::ISkill> skill,
                                         const GICharacterAttributeData& owner, bool isBasicAttack)
    : Skill(std::move(skill)) {
  if (!Skill) return;
  Name = GetSkillName(Skill->Name, Skill->SkillVersion);
  Description = GetSkillDescription(Skill->Name, Skill->SkillVersion, owner);
  SetIsBasicAttack(isBasicAttack);
}

CharacterSkillModel::CharacterSkillModel(std::shared_ptr<const TuneUpStatsData> tuneUpStat)
    : TuneUpStat(std::move(tuneUpStat)) {
  if (!TuneUpStat) return;
  Name = Localized(TuneUpStat->Name);
  Description = GetStatDescription(TuneUpStat->Name);
  SkillType = Localized("char_advanced_stats");
}

bool CharacterSkillModel::IsActiveSkill() const { return Skill && Skill->SkillType == Battle::ESkillType::Active; }

const std::string& CharacterSkillModel::Id() const {
  static const std::string none;
  return Skill ? Skill->Id : TuneUpStat ? TuneUpStat->Name : none;
}

Engine::Color CharacterSkillModel::BackgroundColor() const {
  const auto colors = SkillIconSetup::GetSkillIconSetup(Skill        ? ESkillIconSetupType::HudButtons
                                                        : TuneUpStat ? ESkillIconSetupType::Stats
                                                                     : ESkillIconSetupType::None);
  if (!colors) return {};
  const Engine::Color color = colors->GetIconSetup(Skill ? Skill->Icon : TuneUpStat->Icon).BgColor;
  if (IsUnlocked) return color;
  const float grey = 0.3f * color.R + 0.3f * color.G + 0.11f * color.B;
  return {grey, grey, grey, 1};
}
Engine::Color CharacterSkillModel::IconColor() const {
  return IsUnlocked ? Engine::Color{0, 0.5f, 1, 1} : Engine::Color{0.88f, 0.56f, 0.88f, 1};
}

void CharacterSkillModel::SetIsBasicAttack(bool isBasicAttack) {
  IsBasicAttack = isBasicAttack;
  SkillType = GetSkillTypeDescription(Skill->SkillType, isBasicAttack);
}

void CharacterSkillModel::ShowDetails() {
  Morvent::MessageRouter::RaiseMessage(SkillSelectedMessage{shared_from_this()});
  Morvent::UIManager::Instance().ChangeState(CharactersStates::SKILL_DESCRIPTION_POPUP, shared_from_this());
}

}  // namespace Quib
