#include "source/Features/BattleModes/ScoreFacade.h"

#include <algorithm>

#include "source/Battle/BattleInstance.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<ScoreFacade> _entry(44);

bool ScoreFacade::DoesBattleResultGivePoints() const {
  const Battle::BattleInstance& battle = *_endMatchSystem->LastBattle;
  return !battle.Surrendered() &&
         (battle.GetWinnerTeam() == Battle::EVadovTeam::Team1 || _endMatchSystem->Stage()->GivesPointsWhenLost());
}

int32_t ScoreFacade::GetTotalScorePoints() const {
  const auto& battle = _endMatchSystem->LastBattle;
  return battle && DoesBattleResultGivePoints() ? battle->VadovModel->ScoringModule->TotalScore : 0;
}

void ScoreFacade::GetScorePoints(std::vector<ScoreInfo>& scoreInfoList) const {
  const auto& battle = _endMatchSystem->LastBattle;
  if (!battle) return;
  const bool givesPoints = DoesBattleResultGivePoints();
  std::vector<ScoreInfo> rows;
  int32_t battlePoints = 0;
  const Battle::ScoreOutcome* teamPower = nullptr;
  for (const auto& [rule, outcomes] : battle->VadovModel->ScoringModule->ScoreMap) {
    if (rule->Type() == Battle::ScoreType::TeamPowerMultiplier) {
      teamPower = outcomes.empty() ? nullptr : outcomes[0];
    } else if (!outcomes.empty()) {
      int32_t points = 0;
      for (const Battle::ScoreOutcome* outcome : outcomes) points += outcome->Amount;
      rows.push_back({.LocKey = std::string(outcomes[0]->LocKey), .ScoreAmount = givesPoints ? points : 0});
      battlePoints += points;
    }
  }
  std::ranges::stable_sort(rows, std::greater(), &ScoreInfo::ScoreAmount);
  if (teamPower && givesPoints) {
    const float factor = battlePoints < 1 ? 1 : float(teamPower->Amount) / float(battlePoints) + 1;
    rows.push_back(
        {.LocKey = BATTLE_POINTS_LOC_KEY, .SpecialScore = StringUtils::ToUnitPresentationCommaOnly(battlePoints)});
    rows.push_back(
        {.LocKey = std::string(teamPower->LocKey), .SpecialScore = StringUtils::TryFormat("x{0:0.00}", factor)});
  }
  scoreInfoList.insert(scoreInfoList.end(), rows.begin(), rows.end());
}

}  // namespace Quib
