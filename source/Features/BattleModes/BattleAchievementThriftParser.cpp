#include "source/Features/BattleModes/BattleAchievementThriftParser.h"

#include "protocol/battle_achievements.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Common/Util/TextIn.h"

namespace Quib {

template <class Achievement, class... Rule>
static std::shared_ptr<Battle::IBattleAchievement> Make(const auto& record, const Rule&... rule) {
  const Client::TBaseBattleAchievement& base = *record.BaseInfo;
  const auto& texts = base.LocalizationKeyMap;
  return std::make_shared<Achievement>(record.Id, TextIn(texts, "TITLE"), TextIn(texts, "DESCRIPTION"),
                                       base.RibbonImage, base.RibbonColor, rule...);
}

std::vector<std::shared_ptr<Battle::IBattleAchievement>> BattleAchievementThriftParser::Parse(
    const Records& achievements) {
  std::vector<std::shared_ptr<Battle::IBattleAchievement>> parsed;
  for (const Client::TBattleAchievement& record : achievements) {
    const auto& score = record.ScoreBattleAchievement;
    const auto& skill = record.InjectableBattleAchievement;
    const auto& toons = record.ToonRequirementBattleAchievement;
    if (score.IsSet()) {
      parsed.push_back(Make<Battle::ScoreBattleAchievement>(*score, int64_t(score->ScoreToBeat)));
    } else if (skill.IsSet()) {
      parsed.push_back(Make<Battle::InjectableBattleAchievement>(*skill, skill->InjectableSkill));
    } else if (toons.IsSet()) {
      parsed.push_back(Make<Battle::ToonRequirementBattleAchievement>(*toons, toons->MustSurvive, toons->Toons));
    }
  }
  return parsed;
}

BattleAchievementThriftParser::RewardsMap BattleAchievementThriftParser::ParseAchievementsRewardsMap(
    const Records& achievements, const Client::SortedMap<std::string, std::string>& difficultyStages) {
  RewardsMap rewards;
  const auto add = [&](const auto& record) {
    const std::string& id = record.Id;
    if (id.empty()) return;
    for (const auto& [difficulty, drops] : record.BaseInfo->DifficultyRewardMap) {
      const auto stage = difficultyStages.find(difficulty);
      if (stage == difficultyStages.end()) continue;
      rewards[{id, stage->second}] = {stage->second, GIItemDropEntity::ConvertListFromTItemDrop(drops)};
    }
  };
  for (const Client::TBattleAchievement& record : achievements) {
    add(*record.ToonRequirementBattleAchievement);
    add(*record.InjectableBattleAchievement);
    add(*record.ScoreBattleAchievement);
  }
  return rewards;
}

}  // namespace Quib
