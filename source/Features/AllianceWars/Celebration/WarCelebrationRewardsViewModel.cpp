#include "source/Features/AllianceWars/Celebration/WarCelebrationRewardsViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Celebration/WarRankingViewModels.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Store/StorePurchasedItems.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(WarCelebrationRewardsViewModel, InitializableViewModel, ShowRanking, TitleActivator, SubTitleActivator,
         OnExitRankingAnimation, _ranking);

using Morvent::UIManager;

// If the ranking can't be loaded, the rewards show at once.
void WarCelebrationRewardsViewModel::OnShow() {
  ViewModelOf::OnShow();
  ShowRanking = false;
  const auto showRewards = [this] {
    if (!ShowRanking) OnExitRankingAnimation();
  };
  const auto afterRequest = std::make_shared<Engine::Finally>(Engine::Bind(this, showRewards));
  The<AllianceWarsFacade>()->GetOverallScore(
      Engine::Bind(this, [this, afterRequest](const auto& score) { Show(*score); }));
}

void WarCelebrationRewardsViewModel::Show(const WarOverallScoreStateInfo& score) {
  const int32_t variant = std::clamp(score.GetPlayerAlliancePosition() - 1, 0, 4);
  TitleActivator = variant;
  SubTitleActivator = variant;
  _ranking->SetData(score.AlliancesRanking);
  ShowRanking = true;
}

void WarCelebrationRewardsViewModel::OnExitRankingAnimation() {
  const auto rewards = std::exchange(_data, nullptr);
  if (!rewards) return;
  ShowRanking = false;
  const auto shown = RewardSystemHelper::ConvertFromStorePurchaseData(*rewards);
  shown->ScreenTitle = Localized(ALLIANCE_WARS_CLAIM_TITLE);
  UIManager::Instance().ChangeState(RewardsStates::REWARD_SYSTEM_POPUP, shown);
  UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
}

}  // namespace Quib
