#include "source/Features/BattleView/Hud/ScoreItemViewModel.h"

#include "engine/animation/Clip.h"
#include "engine/ui/UiRect.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(ScoreItemViewModel, ViewModel, PointString, hideDelay, _animationPlayer);

void ScoreItemViewModel::SetPointInfo(Battle::ScoreType type, int32_t points, std::string ruleText) {
  _scoreType = type;
  _pointTotal = points;
  _ruleString = std::move(ruleText);
  _hideTimer = hideDelay;
  PointString = FormatScoreString();
  Owner().SetActive(true);
  _animationPlayer->Play("top_score_pvp_intro");
  StartRoutine(FadeOut());
}

void ScoreItemViewModel::UpdatePoints(int32_t points) {
  _hideTimer = hideDelay;
  _animationPlayer->Play("top_score_pvp_pulse");
  _pointTotal += points;
  PointString = FormatScoreString();
}

void ScoreItemViewModel::SetItemPosition(float y) {
  float& now = Owner().Find<Engine::UiRect>()->AnchoredPosition.Y;
  if (!_startingYPos) _startingYPos = now;
  now = *_startingYPos + y;
}

std::string ScoreItemViewModel::FormatScoreString() const {
  return StringUtils::TryFormat("{0} <size=36>{1}</size> ", (_pointTotal >= 0 ? "+" : "") + std::to_string(_pointTotal),
                                _ruleString);
}

Engine::Routine ScoreItemViewModel::FadeOut() {
  do {
    _hideTimer -= Engine::Time::Delta();
    co_await Engine::NextFrame();
  } while (_hideTimer > 0);
  _animationPlayer->Play("top_score_pvp_outro");
  co_await Engine::Until([this] { return !_animationPlayer->IsPlaying(); });
  HideScoreAction.Raise(*this);
}

}  // namespace Quib
