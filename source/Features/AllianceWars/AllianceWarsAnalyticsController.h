#pragma once

#include <memory>
#include <vector>

#include "framework/Locator/Singleton.h"
#include "source/Game/Analytics/BaseAnalyticsController.h"

namespace Quib {

class BuffPool;
enum class EAllianceWarsPhase : int32_t;
class WarNodeStateInfo;

class AllianceWarsAnalyticsController : public BaseAnalyticsController,
                                        public Morvent::Singleton<AllianceWarsAnalyticsController> {
 public:
  using Pool = std::shared_ptr<BuffPool>;

  void TrackMapOverviewUI(EAllianceWarsPhase phase, const std::string& allianceId) const;
  void TrackStoreBuffDonationUI(const std::vector<Pool>& buffPools) const;
  void TrackStoreOffersUI(const std::vector<std::string>& productIds) const;
  void TrackAssignTeams(const WarNodeStateInfo& node) const;
  void TrackUpgradeBuffsDonation(const BuffPool& buffPool, const std::string& donation) const;

 private:
  friend Morvent::Singleton<AllianceWarsAnalyticsController>;
  AllianceWarsAnalyticsController() = default;
};

}  // namespace Quib
