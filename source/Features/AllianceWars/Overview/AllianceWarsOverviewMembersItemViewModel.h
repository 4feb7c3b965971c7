#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Features/AllianceWars/Celebration/WarRankingViewModels.h"

namespace Quib {

// A member's contribution to the war.
class AllianceWarsOverviewMembersItemViewModel : public WarPlayerRankingItemViewModel {
 public:
  PropertyBinding<int32_t> SuccessfulDefenses, TotalAttempts, Rank, WarCoins;
  PropertyBinding<bool> IsCurrentPlayer;

  void SetData(const Engine::Any& data) override;
  void OnPlayerNamePressed() override;
  void OnAllianceFlagPressed() override;

 private:
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&);

  std::string _playerId;
  DESCRIBED(AllianceWarsOverviewMembersItemViewModel)
};

class AllianceWarsMembersScrollableBinding : public PooledScrollableBinding<AllianceWarsOverviewMembersItemViewModel,
                                                                            std::shared_ptr<WarPlayerRankingItemInfo>> {
  DESCRIBED(AllianceWarsMembersScrollableBinding)
};

}  // namespace Quib
