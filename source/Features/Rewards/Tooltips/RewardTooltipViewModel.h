#pragma once

#include "engine/core/Math.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Rewards/RewardMessages.h"

namespace Quib {

struct TooltipTexts {
  std::string Title, Amount, Tags, Description;  // texts, not keys; "": that line is hidden
};

// A balloon that explains what the player has tapped, below or above it.
class RewardTooltipViewModel : public ViewModel {
 public:
  Engine::Ref<Engine::UiRect> BalloonRect, TooltipAreaRect;  // the balloon is kept inside the area
  PropertyBinding<std::string> TitleText, AmountText, TagsText, DescriptionText;
  PropertyBinding<bool> HasAmountText, HasTagsText;
  PropertyBinding<bool> IsBottomTooltip, ShowTooltip;
  PropertyBinding<float> TooltipBalloonYPivot;
  PropertyBinding<Engine::Vector2> TooltipBalloonLocalPosition;

  void SetupTooltip(const Engine::UiRect& reward, const TooltipTexts& texts, ETooltipPositionHint positionHint);
  void Show();
  void Hide(Engine::Callback<void()> recycle);  // `recycle` is called as soon as the balloon has faded away
  void HandleLateFrame() override;
  void HandleDisable() override;

 private:
  bool IsAbove(const Engine::UiRect& reward, ETooltipPositionHint positionHint) const;
  void KeepInside();
  Engine::Routine Leave();
  void Recycle();

  Engine::Callback<void()> _recycleDelegate;  // set while the balloon fades away
  DESCRIBED(RewardTooltipViewModel)
};

}  // namespace Quib
