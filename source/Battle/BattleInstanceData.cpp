#include "source/Battle/BattleInstanceData.h"

#include <algorithm>
#include <utility>

namespace Quib::Battle {

std::string BattleInput::ToString() const {
  return "{CharacterId = " + CharacterId + ", SkillId = " + SkillId + ", Team = " + Engine::EnumName(Team) + "}";
}

BattleTeam::UILogInfoEvent BattleTeam::GadgetsUILogInfoEvent;
BattleTeam::UILogInfoEvent BattleTeam::SynergiesUILogInfoEvent;

void BattleTeam::UILogInfoEvent::Add(UILogInfo handler) {
  std::lock_guard lock(_lock);
  _handlers.push_back(std::move(handler));
}

void BattleTeam::UILogInfoEvent::Remove(const UILogInfo& handler) {
  std::lock_guard lock(_lock);
  auto found = std::ranges::find(_handlers, handler);
  if (found != _handlers.end()) _handlers.erase(found);
}

std::string BattleTeam::UILogInfoEvent::Describe(const std::string& characterId, const std::string& otherwise) const {
  std::unique_lock lock(_lock);
  const std::vector<UILogInfo> handlers = _handlers;
  lock.unlock();
  std::string text = otherwise;
  for (const UILogInfo& handler : handlers) {
    if (!handler.IsDead()) text = handler(characterId);
  }
  return text;
}

BattleInstanceData::BattleInstanceData(BattleTeam leftTeam, BattleTeam rightTeam, int32_t seed,
                                       std::vector<std::string> attackerInjectedSkills,
                                       std::vector<std::string> defenderInjectedSkills, std::string regionId,
                                       std::shared_ptr<IVadovDataProvider> dataProvider,
                                       std::vector<std::shared_ptr<IScoringRule>> scoringRules, EVadovGameMode gameMode,
                                       std::vector<std::shared_ptr<IBattleAchievement>> achievements)
    : LeftTeam(std::move(leftTeam)),
      RightTeam(std::move(rightTeam)),
      ScoringRules(std::move(scoringRules)),
      Achievements(std::move(achievements)),
      Seed(seed),
      AttackerInjectedSkills(std::move(attackerInjectedSkills)),
      DefenderInjectedSkills(std::move(defenderInjectedSkills)),
      RegionId(std::move(regionId)),
      DataProvider(std::move(dataProvider)),
      GameMode(gameMode) {}

}  // namespace Quib::Battle
