#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct EnduranceTowerInitialRewardsContext {
  GIItemDropEntity::List ItemDrops;
  bool operator==(const EnduranceTowerInitialRewardsContext&) const = default;
};

// The popup that shows what the stash contains when the player reaches a new floor. The bar that leads to the stash's
// opening grows by a step.
class EnduranceTowerInitialRewardsViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Timer;
  PropertyBinding<float> ProgressBar;
  PropertyBinding<GIItemDropEntity::List> InitialRewards;

  void SetData(const Engine::Any& data) override;  // an EnduranceTowerInitialRewardsContext
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;
  void AnimateProgressBar();  // called by the clip
  void OnClick();

 private:
  void ShowTimer();

  float ProgressBarFillingSpeed = 2;  // steps of the bar in a second
  EnduranceTowerInitialRewardsContext _context;
  float _start = 0, _end = 0, _progress = 0;
  bool _isBarAnimating = false;
  ServerCountdown _clock{Timer, Engine::Bind<&EnduranceTowerInitialRewardsViewModel::ShowTimer>(this)};
  DESCRIBED(EnduranceTowerInitialRewardsViewModel)
};

}  // namespace Quib
