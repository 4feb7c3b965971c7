#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Rewards/RewardInfoList.h"

namespace Quib {

// Rewards that come under one condition, each with its chance. A reward that several chances may bring is listed for
// each.
struct RewardOddsGroup {
  RewardInfoChanceType Type = RewardInfoChanceType::Guaranteed;
  std::vector<std::shared_ptr<RewardInfoChance>> Odds;  // a chance below 0 is unknown
};
// The order is: guaranteed rewards, those of which the player gets one, possible ones, the jackpot. No group is empty.
std::vector<std::shared_ptr<RewardOddsGroup>> OddsOf(const RewardInfoList& table);

class RewardChanceGroupViewModel : public ViewModelOf<RewardOddsGroup> {
 public:
  PropertyBinding<std::string> Title;
  PropertyBinding<std::vector<std::shared_ptr<RewardInfoChance>>> Odds;
  void OnShow() override;
  DESCRIBED(RewardChanceGroupViewModel)
};

class RewardChanceViewModel : public ViewModelOf<RewardInfoChance> {
 public:
  PropertyBinding<std::string> OddString;
  void OnShow() override;

 private:
  Engine::Ref<ViewModel> _reward;  // gets a RewardInfoItem
  DESCRIBED(RewardChanceViewModel)
};

}  // namespace Quib
