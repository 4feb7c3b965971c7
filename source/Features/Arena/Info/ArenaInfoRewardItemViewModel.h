#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

class GIModel;

// The rewards of a rank in a tournament.
struct ArenaInfoRewardContext {
  std::vector<std::shared_ptr<RewardDrop>> Rewards;
  int32_t RankNumber = 0;
  bool IsHighlighted = false;  // it is the player's rank
  bool ShowMasks = false;
  std::shared_ptr<GIModel> MaskItem;
  ArenaMasksCountInfo MasksCountInfo;
};

class ArenaInfoRewardItemViewModel : public ViewModelOf<ArenaInfoRewardContext> {
 public:
  PropertyBinding<std::vector<std::shared_ptr<RewardDrop>>> Rewards;
  PropertyBinding<int32_t> RankNumber;
  PropertyBinding<bool> ActiveHighlight, ShowMasks, EnableRewardEloItem;
  PropertyBinding<std::shared_ptr<GIModel>> RewardEloItem;  // the mask
  PropertyBinding<std::string> RewardEloAmount;
  PropertyBinding<Engine::Color> RewardEloTextColor;

  void OnShow() override;
  void OnMasksClick();

 private:
  Engine::Color _eloRewardPositiveColor{0, 0, 0, 1}, _eloRewardNegativeColor{1, 0, 0, 1};
  DESCRIBED(ArenaInfoRewardItemViewModel)
};

// Scrolls to the player's own rank.
class ArenaInfoRewardCentralizer : public GenericScrollRectItemCentralizerComponent<ArenaInfoRewardItemViewModel> {
 protected:
  bool Evaluate(const ArenaInfoRewardItemViewModel& item) const override { return item.ActiveHighlight.Value(); }
  DESCRIBED(ArenaInfoRewardCentralizer)
};

}  // namespace Quib
