#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Campaign/CampaignInfo.h"

namespace Engine {
struct Toggle;
}

namespace Quib {

// The lower part of a stage's card: the price of a battle, and the button that begins it. The card sets its stage,
// shows it, and tells it whether the stage is open.
class BaseBottomStageViewModel : public ViewModelOf<StageInfo> {
 public:
  using Stage = std::shared_ptr<StageInfo>;
  PropertyBinding<bool> HasAutoWin;  // the stage can be won without a battle, once the player has all its stars
  PropertyBinding<bool> CanAutoWin;  // the player has all stars, and hasn't switched it off

  void SetData(const Engine::Any& data) override;  // a StageInfo
  virtual void UpdateStageEnabled(const Stage& stage);
  virtual void UpdateStageDisabled() {}
  virtual void SelectStage(const Stage& /*stage*/) {}  // opens the team selection, if nothing prevents it
  void OnAutoWinToggleChanged(Engine::Ref<Engine::Toggle> toggle);
  static void AutoWin(const Stage& stage);  // once, or as often as the player chooses

  DESCRIBED(BaseBottomStageViewModel)
};

}  // namespace Quib
