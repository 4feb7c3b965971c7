#pragma once

#include "sdk/ads/AdsEnums.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/frequencycapping/FrequencyService.h"

namespace Kestrix::Ads {

// Counts how often ads of a type were shown at a place, for each player, from one start to the next.
class CappingService : public AbstractServiceBehaviour {
 public:
  using Rules = std::vector<FrequencyCapping::FrequencyOption>;  // as they are in the configuration now; none: no cap

  int32_t Priority() const override { return 140; }
  void Start() override;
  void OnApplicationFocus(bool hasFocus) override;

  bool CanDisplay(AdType type, const std::string& placementName, const Rules& rules);
  FrequencyCapping::NextOpportunity NextOpportunity(AdType type, const std::string& placementName, const Rules& rules);
  void AddImpression(AdType type, const std::string& placementName, const Rules& rules);
};

}  // namespace Kestrix::Ads
