#pragma once

#include "sdk/ads/AdsEnums.h"
#include "sdk/ads/capping/CappingStorage.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/frequencycapping/FrequencyService.h"

namespace Kestrix::Ads {

// Counts for each player how often ads of a type were shown at a placement. The counts are kept across restarts.
class CappingService : public AbstractServiceBehaviour {
 public:
  using Rules = std::vector<FrequencyCapping::FrequencyOption>;  // from the current configuration; empty: no limit

  int32_t Priority() const override { return 140; }
  void OnApplicationFocus(bool hasFocus) override;  // stores the counts, since a full-screen ad takes the focus

  // Always true for ads that were never shown.
  bool CanDisplay(AdType type, const std::string& placementName, const Rules& rules);
  FrequencyCapping::NextOpportunity NextOpportunity(AdType type, const std::string& placementName, const Rules& rules);
  // Without rules it forgets the count.
  void AddImpression(AdType type, const std::string& placementName, const Rules& rules);

 private:
  AdsUserStats& Stats();

  FrequencyCapping::FrequencyService _frequencyService{SharedClock()};
  CappingStorage _cappingStorage;
  std::optional<std::string> _userId;  // the owner of the counts; empty: not loaded yet
  AdsUserStats _currentStats;
};

}  // namespace Kestrix::Ads
