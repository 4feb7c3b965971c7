#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/BattleModes/ScoreFacade.h"

namespace Quib {

class EndMatchSystem;

// The end of a battle for points. They appear rule by rule while the total counts up. Then the player may go on, if the
// server has answered.
class EndScoreMatchViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::vector<ScoreInfo>> ScoreBinding;
  PropertyBinding<std::string> TotalScore;
  PropertyBinding<bool> ContinueButtonEnabled, ContinueButtonInteractable;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;
  PropertyBinding<bool> IsVictory;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnStarsFinished() { StartScorePointsFeedback(); }  // called by the animation

 protected:
  void LoadScoreIcon(const std::string& scorePointsIconUrl);  // "" if there is none
  void OnShowScore();
  int32_t Total() const { return _totalScore; }

  Engine::Ref<EndMatchSystem> _endMatchSystem;

 private:
  void StartScorePointsFeedback();
  Engine::Routine CountUp();

  float _perItemDelay = 2;  // seconds
  Engine::Ref<ScoreFacade> _scoreFacade;
  std::vector<ScoreInfo> _scores;
  int32_t _totalScore = 0;
  std::string _scoreIcon;
  Engine::RoutineHandle _counting;
  DESCRIBED(EndScoreMatchViewModel)
};

}  // namespace Quib
