#pragma once

#include "sdk/ads/AdsEnums.h"
#include "sdk/ads/capping/CappingStorage.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/frequencycapping/FrequencyService.h"

namespace Kestrix::Ads {

// Counts how often ads of a type were shown at a place, for each player, from one start to the next.
class CappingService : public AbstractServiceBehaviour {
 public:
  using Rules = std::vector<FrequencyCapping::FrequencyOption>;  // as they are in the configuration now; none: no cap

  int32_t Priority() const override { return 140; }
  void OnApplicationFocus(bool hasFocus) override;  // stores the counts: a full-screen ad takes the focus

  // Always true for what was never shown.
  bool CanDisplay(AdType type, const std::string& placementName, const Rules& rules);
  FrequencyCapping::NextOpportunity NextOpportunity(AdType type, const std::string& placementName, const Rules& rules);
  // Without rules it forgets the count.
  void AddImpression(AdType type, const std::string& placementName, const Rules& rules);

 private:
  AdsUserStats& Stats();

  FrequencyCapping::FrequencyService _frequencyService{SharedClock()};
  CappingStorage _cappingStorage;
  std::optional<std::string> _userId;  // whose counts these are; none: nobody's yet
  AdsUserStats _currentStats;
};

}  // namespace Kestrix::Ads
