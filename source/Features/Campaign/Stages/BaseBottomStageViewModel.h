#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Campaign/CampaignInfo.h"

namespace Engine {
struct Toggle;
}

namespace Quib {

// The lower part of a stage's card: what a battle costs, and how it begins. Whoever shows the card gives it the stage,
// shows it and tells whether the stage is open.
class BaseBottomStageViewModel : public ViewModelOf<StageInfo> {
 public:
  using Stage = std::shared_ptr<StageInfo>;
  PropertyBinding<bool> HasAutoWin;  // the stage can be won without a battle, by who has all its stars
  PropertyBinding<bool> CanAutoWin;  // the player has them, and wants to

  void SetData(const Engine::Any& data) override;  // a StageInfo
  virtual void UpdateStageEnabled(const Stage& stage);
  virtual void UpdateStageDisabled() {}
  virtual void SelectStage(const Stage& /*stage*/) {}  // the player chooses his team, if nothing hinders him
  void OnAutoWinToggleChanged(Engine::Ref<Engine::Toggle> toggle);
  static void AutoWin(const Stage& stage);  // once, or as often as he says

  DESCRIBED(BaseBottomStageViewModel)
};

}  // namespace Quib
