#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Rewards/RewardsFacade.h"

namespace Quib {

class AllianceWarsConfigurationData;

// Loads the possible contents of a war's rewards.
class AllianceWarsRewardsLoader : public Engine::Object {
 public:
  explicit AllianceWarsRewardsLoader(Engine::Ref<RewardsFacade> rewards) : _rewards(std::move(rewards)) {}
  void LoadRewardsInfo(const AllianceWarsConfigurationData& war);
  bool IsLoaded() const { return _isLoaded && !_calls.IsPending(); }
  bool IsLoading() const { return _calls.IsPending(); }
  bool HasFailed() const { return _hasFailed; }
  RewardsFacade::Table GetRewardInfoFromHash(const std::string& hash) const;  // null if not loaded yet
  Engine::Event<> OnRewardInfoLoaded;

 private:
  void Apply(const RewardsFacade::Tables& tables);

  Engine::Ref<RewardsFacade> _rewards;
  PendingCalls _calls;
  bool _isLoaded = false;
  bool _hasFailed = false;  // the last attempt
  RewardsFacade::Tables _tables;
};

}  // namespace Quib
