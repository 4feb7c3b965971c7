#include "source/Features/BattleModes/End/EndMatchScoreItemViewModel.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Features/BattleModes/ScoreFacade.h"

namespace Quib {

DESCRIBE(EndMatchScoreItemViewModel, ViewModel, ScoreRule, ScoreAmount, DisplayPoint, Highlight);

static std::string TextOf(const ScoreInfo& score) {
  if (!score.SpecialScore.empty()) return score.SpecialScore;
  return (score.ScoreAmount >= 0 ? "+" : "") + StringUtils::ToUnitPresentationCommaOnly(score.ScoreAmount);
}

void EndMatchScoreItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  const auto* score = data.As<ScoreInfo>();
  if (!score) return;
  Highlight = score->Highlight;
  ScoreRule = score->LocKey;
  ScoreAmount = TextOf(*score);
  _showDelay = score->ShowTimer;
  _timer = 0;
  SetEnabled(true);
}

void EndMatchScoreItemViewModel::HandleFrame() {
  if (_timer >= _showDelay) {
    DisplayPoint = true;
    DisableItem();
  }
  _timer += Engine::Time::Delta();
}

}  // namespace Quib
