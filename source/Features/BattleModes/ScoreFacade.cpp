#include "source/Features/BattleModes/ScoreFacade.h"

#include <fmt/format.h>

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<ScoreFacade> _entry(44);

ScoreFacade::ScoreFacade() {
  Morvent::MessageRouter::AddListener<EndMatchMessage>(Engine::Bind(
      this, [this](const EndMatchMessage& message) { _lastBattleInstance = message.EndedBattleInstance; }));
}

// In the arena a lost battle counts, too.
bool ScoreFacade::DoesBattleResultGivePoints() const {
  if (!_lastBattleInstance || _lastBattleInstance->Surrendered()) return false;
  return _lastBattleInstance->GetWinnerTeam() == Battle::EVadovTeam::Team1 ||
         _lastBattleInstance->GameMode == Battle::EVadovGameMode::Arena;
}

int32_t ScoreFacade::GetTotalScorePoints() const {
  return DoesBattleResultGivePoints() ? _lastBattleInstance->VadovModel->ScoringModule->TotalScore : 0;
}

void ScoreFacade::GetScorePoints(std::vector<ScoreInfo>& scoreInfoList) const {
  if (!_lastBattleInstance) return;
  const bool givesPoints = DoesBattleResultGivePoints();
  std::vector<ScoreInfo> rows;
  int32_t battlePoints = 0;
  const Battle::ScoreOutcome* teamPower = nullptr;
  for (const auto& [rule, outcomes] : _lastBattleInstance->VadovModel->ScoringModule->ScoreMap) {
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
    rows.push_back({.LocKey = std::string(teamPower->LocKey), .SpecialScore = fmt::format("x{:.2f}", factor)});
  }
  scoreInfoList.insert(scoreInfoList.end(), rows.begin(), rows.end());
}

}  // namespace Quib
