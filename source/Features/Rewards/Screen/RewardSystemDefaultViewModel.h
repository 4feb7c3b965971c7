#pragma once

#include "source/Common/Bindings/AnimatedCollectionContext.h"
#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/BindingTemplateItem.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Rewards/RewardData.h"

namespace Quib {

class RecyclerListsManager;

// The popup with the rewards that the player has received. A few of them appear one after the other, in one or two
// rows; many are shown in two grids that scroll. It closes only when the player taps its button.
class RewardSystemDefaultViewModel : public InitializableViewModel {
 public:
  using Row = BindingTemplateItem<std::shared_ptr<AnimatedCollectionContext>>;

  PropertyBinding<std::string> ScreenTitle;
  PropertyBinding<bool> IsScrollableLayout;
  // Tazo rewards are those of characters: pieces and promotions.
  PropertyBinding<bool> HasTazoRewards, HasCommonRewards;

  PropertyBinding<Row> TopHorizontalList, BottomHorizontalList;
  PropertyBinding<float> TopHorizontalSpacingValue, BottomHorizontalSpacingValue;
  PropertyBinding<bool> HasBottomRow;  // its room is kept free until it shows
  PropertyBinding<bool> ShowBottomHorizontalList;
  PropertyBinding<RecyclerContext> TazoGridScrollableList, CommonGridScrollableList;

  PropertyBinding<bool> UseCosmicVFX;  // an effect behind promotions
  PropertyBinding<int32_t> VFXIndex;   // how high the best promotion is: 0 to 2
  PropertyBinding<int32_t> BackgroundIndex;

  void SetData(const Engine::Any& data) override;  // a RewardSystemData
  void OnShow() override;
  void OnHide() override;
  void HandleDestruction() override;
  void OnContinueClick();

 private:
  using Rewards = RewardSystemData::Rewards;
  using Context = std::shared_ptr<AnimatedCollectionContext>;
  enum Family : int32_t { Common = 0, Tazo = 1 };  // indices of the cells' templates
  static constexpr int32_t _largeCommonTemplate = 2;

  const Rewards& Of(Family family) const { return family == Tazo ? _data->TazoRewards : _data->CommonRewards; }
  bool HasPromotions() const;
  bool IsTooMuchForRows() const;
  void ShowGrids();
  Engine::Routine StackGrids();
  void ShowRows();
  Context MakeRow();
  void FillTop(Family family, size_t count);
  void FillBottom(Family family, size_t first);
  void ShowBottom(Family family);
  void ShowLight();
  void Clear();

  float _delayBetweenCommonReveals = 0.35f, _delayBetweenTazoReveals = 1.75f;  // seconds
  float _defaultRewardScale = 1, _tazoRewardScaleWhenBigger = 1.34f;
  int32_t _maxCommonRewardsNonScrollable = 12, _maxTazosNonScrollable = 10;  // the most that fit into two rows
  // So many common rewards fit in full size into a single row, where their names stand below; more are smaller.
  int32_t _maxLargeCommonRewards = 3;
  float _commonRewardHorizontalSpace = 25, _tazoRewardHorizontalSpace = 30, _tazoRewardHorizontalSpaceWhenScaled = 40;
  Engine::Ref<RecyclerListsManager> _recyclerListsManager;  // none: the one below this object is used

  std::shared_ptr<RewardSystemData> _data;
  Context _top, _bottom;
  DESCRIBED(RewardSystemDefaultViewModel)
};

// The background behind rewards: a tap on it brings the rest at once, and closes tooltips.
class RewardScreenBackgroundBlocker : public ViewModel {
 public:
  void HandleBackgroundClick();
  DESCRIBED(RewardScreenBackgroundBlocker)
};

}  // namespace Quib
