#include "source/Features/Rewards/Tooltips/RewardTooltipViewModel.h"

#include "engine/ui/UiRect.h"
#include "source/Common/Animation/Play.h"
#include "source/Common/Components/KeepInside.h"

namespace Quib {

DESCRIBE(RewardTooltipViewModel, ViewModel, BalloonRect, TooltipAreaRect, TitleText, AmountText, TagsText,
         DescriptionText, HasAmountText, HasTagsText, IsBottomTooltip, ShowTooltip, TooltipBalloonYPivot,
         TooltipBalloonLocalPosition);

void RewardTooltipViewModel::SetupTooltip(const Engine::UiRect& reward, const TooltipTexts& texts,
                                          ETooltipPositionHint positionHint) {
  TitleText = texts.Title;
  AmountText = texts.Amount;
  TagsText = texts.Tags;
  DescriptionText = texts.Description;
  HasAmountText = !texts.Amount.empty();
  HasTagsText = !texts.Tags.empty();

  const bool isAbove = IsAbove(reward, positionHint);
  const auto corners = reward.WorldCorners();
  const Engine::Vector3 edge = isAbove ? (corners[1] + corners[2]) * 0.5f : (corners[0] + corners[3]) * 0.5f;
  Owner().SetPosition({edge.X, edge.Y, Owner().Position().Z});
  IsBottomTooltip = !isAbove;
  TooltipBalloonYPivot = isAbove ? 0 : 1;
  TooltipBalloonLocalPosition = Engine::Vector2();
  KeepInside();
}

// Without a preferred position the balloon appears where there is more room.
bool RewardTooltipViewModel::IsAbove(const Engine::UiRect& reward, ETooltipPositionHint positionHint) const {
  if (positionHint != ETooltipPositionHint::Auto || !TooltipAreaRect) return positionHint == ETooltipPositionHint::Top;
  const auto corners = reward.WorldCorners(), area = TooltipAreaRect->WorldCorners();
  return corners[0].Y + corners[1].Y <= area[0].Y + area[1].Y;
}

void RewardTooltipViewModel::Show() {
  Owner().SetActive(true);
  ShowTooltip = true;
}

void RewardTooltipViewModel::HandleLateFrame() {
  if (ShowTooltip) KeepInside();  // again, because the texts change the balloon's width only a frame later
}
void RewardTooltipViewModel::KeepInside() {
  if (BalloonRect && TooltipAreaRect) Quib::KeepInside(*BalloonRect, *TooltipAreaRect);
}

// ---- Closing

void RewardTooltipViewModel::Hide(Engine::Callback<void()> recycle) {
  ShowTooltip = false;
  if (!Owner().IsActiveInScene()) return recycle();
  _recycleDelegate = std::move(recycle);
  StartRoutine(Leave());
}
Engine::Routine RewardTooltipViewModel::Leave() {
  co_await Play(Owner().Find<Engine::Animator>(), "out", "Out");
  Recycle();
}
void RewardTooltipViewModel::HandleDisable() {
  ViewModel::HandleDisable();
  Recycle();
}
void RewardTooltipViewModel::Recycle() { std::exchange(_recycleDelegate, {})(); }

}  // namespace Quib
