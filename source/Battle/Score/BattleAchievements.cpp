#include "source/Battle/Score/BattleAchievements.h"

#include "engine/core/Error.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

BaseBattleAchievement::BaseBattleAchievement(std::string id, std::string titleKey, std::string descriptionKey,
                                             std::string ribbonImage, std::string ribbonColor,
                                             EBattleAchievementType type)
    : _type(type),
      _titleKey(std::move(titleKey)),
      _descriptionKey(std::move(descriptionKey)),
      _id(std::move(id)),
      _ribbonImage(std::move(ribbonImage)),
      _ribbonColor(std::move(ribbonColor)) {}

BaseBattleAchievement::BaseBattleAchievement(std::string id, EBattleAchievementType type)
    : BaseBattleAchievement(std::move(id), "", "", "", "", type) {}

InjectableBattleAchievement::InjectableBattleAchievement(std::string id, std::string titleKey,
                                                         std::string descriptionKey, std::string ribbonImage,
                                                         std::string ribbonColor, std::string injectableSkill)
    : BaseBattleAchievement(std::move(id), std::move(titleKey), std::move(descriptionKey), std::move(ribbonImage),
                            std::move(ribbonColor), EBattleAchievementType::Injectable),
      InjectableSkill(std::move(injectableSkill)) {}

InjectableBattleAchievement::InjectableBattleAchievement(std::string id, std::string injectableSkill)
    : InjectableBattleAchievement(std::move(id), "", "", "", "", std::move(injectableSkill)) {}

std::shared_ptr<IBattleAchievement> InjectableBattleAchievement::Clone() const {
  return std::make_shared<InjectableBattleAchievement>(*this);
}

ScoreBattleAchievement::ScoreBattleAchievement(std::string id, std::string titleKey, std::string descriptionKey,
                                               std::string ribbonImage, std::string ribbonColor, int64_t scoreToBeat)
    : BaseBattleAchievement(std::move(id), std::move(titleKey), std::move(descriptionKey), std::move(ribbonImage),
                            std::move(ribbonColor), EBattleAchievementType::Score),
      ScoreToBeat(scoreToBeat) {}

ScoreBattleAchievement::ScoreBattleAchievement(std::string id, int64_t scoreToBeat)
    : ScoreBattleAchievement(std::move(id), "", "", "", "", scoreToBeat) {}

std::shared_ptr<IBattleAchievement> ScoreBattleAchievement::Clone() const {
  return std::make_shared<ScoreBattleAchievement>(*this);
}

ToonRequirementBattleAchievement::ToonRequirementBattleAchievement(std::string id, std::string titleKey,
                                                                   std::string descriptionKey, std::string ribbonImage,
                                                                   std::string ribbonColor, bool mustSurvive,
                                                                   std::vector<std::string> toons)
    : BaseBattleAchievement(std::move(id), std::move(titleKey), std::move(descriptionKey), std::move(ribbonImage),
                            std::move(ribbonColor), EBattleAchievementType::ToonRequirement),
      MustSurvive(mustSurvive),
      Toons(std::move(toons)) {}

ToonRequirementBattleAchievement::ToonRequirementBattleAchievement(std::string id, bool mustSurvive,
                                                                   std::vector<std::string> toons)
    : ToonRequirementBattleAchievement(std::move(id), "", "", "", "", mustSurvive, std::move(toons)) {}

std::shared_ptr<IBattleAchievement> ToonRequirementBattleAchievement::Clone() const {
  return std::make_shared<ToonRequirementBattleAchievement>(*this);
}

BattleAchievementModule::BattleAchievementModule(
    const std::vector<std::shared_ptr<IBattleAchievement>>& battleAchievements) {
  for (const auto& achievement : battleAchievements) {
    if (achievement) BattleAchievements.push_back(achievement->Clone());
  }
}

void BaseBattleAchievement::Complete(BattleAchievementData& data, std::vector<std::string> relatedToons) {
  Engine::NotBuilt("BaseBattleAchievement::Complete");
}
void InjectableBattleAchievement::Achieve(BattleAchievementData& data) {
  Engine::NotBuilt("InjectableBattleAchievement::Achieve");
}
void ScoreBattleAchievement::Achieve(BattleAchievementData& data) {
  Engine::NotBuilt("ScoreBattleAchievement::Achieve");
}
void ToonRequirementBattleAchievement::Achieve(BattleAchievementData& data) {
  Engine::NotBuilt("ToonRequirementBattleAchievement::Achieve");
}
void BattleAchievementModule::ResetAchievements() { Engine::NotBuilt("BattleAchievementModule::ResetAchievements"); }
void BattleAchievementModule::HandleBattleAchievements(EVadovFlowState vadovFlowState, VadovContext& vadovContext) {
  Engine::NotBuilt("BattleAchievementModule::HandleBattleAchievements");
}

}  // namespace Quib::Battle
