#include "source/Features/Arena/Info/ArenaInfoRewardItemViewModel.h"

#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaInfoRewardItemViewModel, InitializableViewModel, Rewards, RankNumber, ActiveHighlight, ShowMasks,
         EnableRewardEloItem, RewardEloItem, RewardEloAmount, RewardEloTextColor, OnMasksClick, _eloRewardPositiveColor,
         _eloRewardNegativeColor);
DESCRIBE(ArenaInfoRewardCentralizer, ScrollRectItemCentralizer);

void ArenaInfoRewardItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const ArenaMasksCountInfo& masks = _data->MasksCountInfo;
  ActiveHighlight = _data->IsHighlighted;
  RankNumber = _data->RankNumber;
  Rewards = _data->Rewards;
  ShowMasks = _data->ShowMasks;
  EnableRewardEloItem = masks.ShowMasks;
  RewardEloItem = _data->MaskItem;
  RewardEloAmount = masks.GetMaskCountText();
  RewardEloTextColor = masks.MaskCount < 0 ? _eloRewardNegativeColor : _eloRewardPositiveColor;
}

void ArenaInfoRewardItemViewModel::OnMasksClick() { The<ArenaTournamentFacade>()->OpenMaskInfoPopup(); }

}  // namespace Quib
