#include "source/Battle/Score/BattleAchievements.h"

#include <algorithm>

#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Score/ScoringModule.h"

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
  VadovModel& model = data.Context.VadovModel;
  data.GeneratedAchievementOutcomes.push_back(&model.Arena.Make<BattleAchievementOutcome>(
      _titleKey, _ribbonImage, _ribbonColor, std::move(relatedToons), nullptr, *model.Team1.at(0)));
  _achieved = true;
}
void InjectableBattleAchievement::Achieve(BattleAchievementData& data) {
  for (const BaseEffectOutcome* outcome : data.EvaluatedOutcomes) {
    const auto* complete = outcome->As<BattleAchievementCompleteOutcome>();
    if (complete && complete->RelatedSkill == InjectableSkill) return Complete(data, {});
  }
}
void ScoreBattleAchievement::Achieve(BattleAchievementData& data) {
  if (data.VadovFlowState != EVadovFlowState::BattleEnd) return;
  if (data.Context.VadovModel.ScoringModule->TotalScore >= ScoreToBeat) Complete(data, {});
}
void ToonRequirementBattleAchievement::Achieve(BattleAchievementData& data) {
  if (data.VadovFlowState != EVadovFlowState::BattleEnd) return;
  auto counts = [&](const VadovCharacter* character) {
    return std::ranges::count(Toons, character->GameItemId()) > 0 && (!MustSurvive || character->IsAlive());
  };
  if (size_t(std::ranges::count_if(data.Context.VadovModel.Team1, counts)) == Toons.size()) Complete(data, Toons);
}
void BattleAchievementModule::ResetAchievements() {
  BattleAchievementsCompletedMap.clear();
  CompletedAchievementsList.clear();
  for (const auto& achievement : BattleAchievements) achievement->Reset();
}
void BattleAchievementModule::HandleBattleAchievements(EVadovFlowState vadovFlowState, VadovContext& vadovContext) {
  if (vadovFlowState != EVadovFlowState::BattleEnd && !vadovContext.HasNew(BattleAchievementCompleteOutcome::Kinds)) {
    return;
  }
  for (const auto& achievement : BattleAchievements) {
    if (achievement->Achieved()) continue;
    std::vector<BattleAchievementOutcome*> outcomes;
    BattleAchievementData data{vadovFlowState, vadovContext, vadovContext.NewOutcomes, outcomes};
    achievement->Achieve(data);
    for (BattleAchievementOutcome* outcome : outcomes) {
      BattleAchievementsCompletedMap.emplace(achievement->Id(), outcome);
      CompletedAchievementsList.push_back(achievement->Id());
    }
    vadovContext.NewOutcomes.Append(outcomes);
  }
}

}  // namespace Quib::Battle
