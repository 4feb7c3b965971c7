#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A rule of the score, whose points appear after a delay.
class EndMatchScoreItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> ScoreRule;  // a key
  PropertyBinding<std::string> ScoreAmount;
  PropertyBinding<bool> DisplayPoint, Highlight;

  void SetData(const Engine::Any& data) override;  // a ScoreInfo
  void HandleFrame() override;

 private:
  void DisableItem() { SetEnabled(false); }

  float _timer = 0, _showDelay = 0;  // seconds
  DESCRIBED(EndMatchScoreItemViewModel)
};

}  // namespace Quib
