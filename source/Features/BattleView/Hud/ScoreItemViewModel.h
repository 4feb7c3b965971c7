#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct ClipPlayer;
struct UiRect;
}  // namespace Engine

namespace Quib {

namespace Battle {
enum class ScoreType : int32_t;
}

// The points of one kind. The line stays for a while after the last change.
class ScoreItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> PointString;
  Engine::Event<ScoreItemViewModel&> HideScoreAction;  // raised when the line has faded out

  void SetPointInfo(Battle::ScoreType type, int32_t points, std::string ruleText);
  void UpdatePoints(int32_t points);  // adds points
  void SetItemPosition(float y);      // relative to its authored place
  Battle::ScoreType Type() const { return _scoreType; }
  int32_t Points() const { return _pointTotal; }

 private:
  std::string FormatScoreString() const;
  Engine::Routine FadeOut();

  float hideDelay = 1;  // seconds
  Engine::Ref<Engine::ClipPlayer> _animationPlayer;
  std::optional<float> _startingYPos;
  float _hideTimer = 0;  // seconds
  int32_t _pointTotal = 0;
  std::string _ruleString;
  Battle::ScoreType _scoreType = {};
  DESCRIBED(ScoreItemViewModel)
};

}  // namespace Quib
