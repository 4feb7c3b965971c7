#pragma once

#include "engine/core/Math.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Rewards/RewardMessages.h"

namespace Quib {

struct TooltipTexts {
  std::string Title, Amount, Tags, Description;  // finished ones; "": that line is missing
};

// A balloon that explains what the player has tapped, below or above it.
class RewardTooltipViewModel : public ViewModel {
 public:
  Engine::Ref<Engine::UiRect> BalloonRect, TooltipAreaRect;  // the former stays inside the latter
  PropertyBinding<std::string> TitleText, AmountText, TagsText, DescriptionText;
  PropertyBinding<bool> HasAmountText, HasTagsText;
  PropertyBinding<bool> IsBottomTooltip, ShowTooltip;
  PropertyBinding<float> TooltipBalloonYPivot;
  PropertyBinding<Engine::Vector2> TooltipBalloonLocalPosition;

  void SetupTooltip(const Engine::UiRect& reward, const TooltipTexts& texts, ETooltipPositionHint positionHint);
  void Show();
  void Hide(Engine::Callback<void()> recycle);  // called once the balloon is gone
  void HandleLateFrame() override;
  void HandleDisable() override;

 private:
  bool IsAbove(const Engine::UiRect& reward, ETooltipPositionHint positionHint) const;
  void KeepInside();
  Engine::Routine Leave();
  void Recycle();

  Engine::Callback<void()> _recycleDelegate;  // set: it is leaving
  DESCRIBED(RewardTooltipViewModel)
};

}  // namespace Quib
