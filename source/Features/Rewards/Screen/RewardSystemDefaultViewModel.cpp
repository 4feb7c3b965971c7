#include "source/Features/Rewards/Screen/RewardSystemDefaultViewModel.h"

#include <cmath>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/Lists/RecyclerListsManager.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(RewardSystemDefaultViewModel, InitializableViewModel, ScreenTitle, IsScrollableLayout, HasTazoRewards,
         HasCommonRewards, TopHorizontalList, BottomHorizontalList, TopHorizontalSpacingValue,
         BottomHorizontalSpacingValue, HasBottomRow, ShowBottomHorizontalList, TazoGridScrollableList,
         CommonGridScrollableList, UseCosmicVFX, VFXIndex, BackgroundIndex, OnContinueClick, _delayBetweenCommonReveals,
         _delayBetweenTazoReveals, _defaultRewardScale, _tazoRewardScaleWhenBigger, _maxCommonRewardsNonScrollable,
         _maxTazosNonScrollable, _maxLargeCommonRewards, _commonRewardHorizontalSpace, _tazoRewardHorizontalSpace,
         _tazoRewardHorizontalSpaceWhenScaled, _recyclerListsManager);
DESCRIBE(RewardScreenBackgroundBlocker, ViewModel, HandleBackgroundClick);

using Morvent::UIManager;
using Helper = RewardSystemHelper;

void RewardScreenBackgroundBlocker::HandleBackgroundClick() {
  Morvent::MessageRouter::RaiseMessage(RewardScreenBackgroundClickMessage());
}

// ---- Content

void RewardSystemDefaultViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  auto rewards = data.TryShare<RewardSystemData>();
  if (!rewards) return;
  _data = std::move(rewards);
  // Stored in the record itself, so that nothing is added up again if it is shown a second time.
  Helper::GroupRewards(_data->TazoRewards, _data->TazoRewards, {&Helper::RewardIsOfType<PromotionRewardData>});
  Helper::GroupRewards(_data->CommonRewards, _data->CommonRewards, {&Helper::RewardIsOfType<GadgetRewardData>});
  Helper::SortTazoRewards(_data->TazoRewards);
  Helper::SortCommonRewards(_data->CommonRewards);
  ScreenTitle = _data->ScreenTitle;
}

void RewardSystemDefaultViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_recyclerListsManager) _recyclerListsManager = Owner().FindBelow<RecyclerListsManager>(true);
  if (!_recyclerListsManager || !_data) return;
  HasTazoRewards = !Of(Tazo).empty();
  HasCommonRewards = !Of(Common).empty();
  ShowLight();
  if (!HasTazoRewards && !HasCommonRewards) return;
  if (IsTooMuchForRows()) {
    ShowGrids();
  } else {
    ShowRows();
  }
}

void RewardSystemDefaultViewModel::OnHide() {
  InitializableViewModel::OnHide();
  Clear();
}
void RewardSystemDefaultViewModel::HandleDestruction() {
  InitializableViewModel::HandleDestruction();
  Clear();
}
void RewardSystemDefaultViewModel::Clear() {
  for (const Context& row : {std::exchange(_top, nullptr), std::exchange(_bottom, nullptr)}) {
    if (row) row->Clear();
  }
  _data = nullptr;
}

bool RewardSystemDefaultViewModel::HasPromotions() const {  // after sorting, promotions come first
  return !Of(Tazo).empty() && Helper::RewardIsOfType<PromotionRewardData>(*Of(Tazo)[0]);
}

void RewardSystemDefaultViewModel::ShowLight() {
  const bool hasPromotions = HasPromotions();
  if (hasPromotions) VFXIndex = static_cast<const PromotionRewardData&>(*Of(Tazo)[0]).Rarity;
  UseCosmicVFX = hasPromotions;
  const bool isOutsideStore = UIManagerUtils::IsAtOneOfTheseStates(
      {UIStateConstants::CAMPAIGN, CampaignStates::DAILY_CHALLENGES, ZaphStates::ZAPH_EVENT_HUB});
  BackgroundIndex = hasPromotions ? 2 : isOutsideStore ? 0 : 1;
}

// ---- Many rewards: two grids, one below the other

// Rounds a half to the even number.
static size_t HalfOf(int32_t count) { return size_t(std::nearbyint(float(count) / 2)); }

bool RewardSystemDefaultViewModel::IsTooMuchForRows() const {
  const size_t tazos = Of(Tazo).size(), others = Of(Common).size();
  return tazos > size_t(_maxTazosNonScrollable) || others > size_t(_maxCommonRewardsNonScrollable) ||
         (others > 0 && tazos > HalfOf(_maxTazosNonScrollable)) ||
         (tazos > 0 && others > HalfOf(_maxCommonRewardsNonScrollable));
}

static void SetAnimated(const RewardSystemData& data, bool isAnimated) {
  for (const auto* rewards : {&data.TazoRewards, &data.CommonRewards}) {
    for (const auto& reward : *rewards) reward->RunWithAnimation = isAnimated;
  }
}

void RewardSystemDefaultViewModel::ShowGrids() {
  SetAnimated(*_data, false);
  IsScrollableLayout = true;
  constexpr auto behavior = ERecyclerListBehavior::KeepPositionOnUpdate;
  TazoGridScrollableList = RecyclerContext{.Elements = Of(Tazo), .Behavior = behavior};
  CommonGridScrollableList = RecyclerContext{.Elements = Of(Common), .Behavior = behavior};
  StartRoutine(StackGrids());
}
Engine::Routine RewardSystemDefaultViewModel::StackGrids() {
  co_await Engine::EndOfFrame();  // by then the grids are filled
  _recyclerListsManager->RefreshRecyclerLists();
}

// ---- Few rewards: one or two rows, which come in one after the other

void RewardSystemDefaultViewModel::ShowRows() {
  SetAnimated(*_data, true);
  IsScrollableLayout = false;
  HasBottomRow = ShowBottomHorizontalList = false;
  _top = MakeRow();
  _bottom = MakeRow();
  const size_t tazos = Of(Tazo).size(), others = Of(Common).size();
  if (tazos > 0 && others > 0) {
    FillBottom(Common, 0);
    FillTop(Tazo, tazos);
    return;
  }
  const Family family = tazos > 0 ? Tazo : Common;
  const size_t count = std::max(tazos, others);
  const size_t half = HalfOf(family == Tazo ? _maxTazosNonScrollable : _maxCommonRewardsNonScrollable);
  const size_t top = count <= half ? count : family == Tazo && count == 6 ? 3 : half;
  if (top < count) FillBottom(family, top);
  FillTop(family, top);
}

RewardSystemDefaultViewModel::Context RewardSystemDefaultViewModel::MakeRow() {
  auto row = std::make_shared<AnimatedCollectionContext>();
  row->ForceRestartAnimation = true;
  row->OnRevealItem.Add([](const Engine::Any& reward) {
    if (auto* revealed = reward.As<BaseRewardData>()) revealed->OnRewardRevealing();
  });
  row->OnSkipAnimation.Add([](const Engine::Any& reward) {
    if (auto* skipped = reward.As<BaseRewardData>()) skipped->OnSkipRevealing();
  });
  return row;
}

static Engine::Any PartOf(const RewardSystemData::Rewards& rewards, size_t first, size_t count) {
  const auto begin = rewards.begin() + std::ptrdiff_t(first);
  return RewardSystemData::Rewards(begin, begin + std::ptrdiff_t(count));
}

void RewardSystemDefaultViewModel::FillTop(Family family, size_t count) {
  const bool isBig = family == Tazo && Of(Tazo).size() < 3;
  const bool isLarge = family == Common && count == Of(Common).size();
  const float scale = isBig ? _tazoRewardScaleWhenBigger : _defaultRewardScale;
  _top->Elements = PartOf(Of(family), 0, count);
  _top->Interval = family == Tazo ? _delayBetweenTazoReveals : _delayBetweenCommonReveals;
  _top->ScaleMultiplier = isLarge ? std::min(scale, float(_maxLargeCommonRewards) / float(count)) : scale;
  TopHorizontalSpacingValue = family == Common ? _commonRewardHorizontalSpace
                              : isBig          ? _tazoRewardHorizontalSpaceWhenScaled
                                               : _tazoRewardHorizontalSpace;
  TopHorizontalList = Row{_top, isLarge ? _largeCommonTemplate : family};
}

// The lower row: characters are visible there and wait for their turn; other rewards appear when the upper row is
// complete. Skipping the upper row skips the lower one, too.
void RewardSystemDefaultViewModel::FillBottom(Family family, size_t first) {
  const size_t count = Of(family).size() - first;
  HasBottomRow = true;
  _bottom->Elements = PartOf(Of(family), first, count);
  _bottom->Interval = family == Tazo ? _delayBetweenTazoReveals : _delayBetweenCommonReveals;
  _bottom->ScaleMultiplier = _defaultRewardScale;
  BottomHorizontalSpacingValue = family == Tazo ? _tazoRewardHorizontalSpace : _commonRewardHorizontalSpace;
  const auto show = [this, family] { ShowBottom(family); };
  const auto skip = [this, family] {
    if (!_bottom) return;  // the player has closed the popup
    ShowBottom(family);
    _bottom->SkipAllAnimations();
  };
  // In the next frame, because the lower row would otherwise also react to the tap that has just skipped the upper one.
  _top->OnFinishSkippingAllAnimations.Add(
      Engine::Bind(this, [this, skip] { Engine::RunOnMainThread(Engine::Bind(this, skip), true); }));
  if (family == Tazo) {
    _bottom->WaitInSecondsToStartAnimation = _delayBetweenTazoReveals * float(first);
    ShowBottom(family);
  } else {
    _top->OnFinishAllAnimations.Add(Engine::Bind(this, show));
  }
}

void RewardSystemDefaultViewModel::ShowBottom(Family family) {
  if (ShowBottomHorizontalList) return;
  ShowBottomHorizontalList = true;
  BottomHorizontalList = Row{_bottom, family};
}

// ---- Closing the popup

// Promotions that the player already had are shown last, after the caller has been informed that the popup is closed.
static void ShowDuplicates(const RewardSystemData& data) {
  CharacterPromotionFacade::Duplicates duplicates;
  Helper::GroupDuplicatedPromotions(data.TazoRewards, duplicates);
  if (!duplicates.empty()) {
    UIManager::Instance().ChangeState(RewardsStates::PROMOTION_REWARD_DUPLICATE_UPGRADE, duplicates);
  }
}

void RewardSystemDefaultViewModel::OnContinueClick() {
  if (!IsShown()) return;   // ignores a tap while the scene is still starting
  const auto data = _data;  // copied, because closing clears it
  UIManager::Instance().DisableLayer(UILayerConstants::REWARD_SYSTEM_LAYER);
  if (!data) return;
  data->RewardsProcessed();
  ShowDuplicates(*data);
}

}  // namespace Quib
