#include "sdk/ads/AdsModels.h"

#include "engine/core/Json.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/frequencycapping/FrequencyService.h"

namespace Kestrix::Ads {

std::optional<std::string> Placement::SerializeExtras() const {
  if (!Extras) return {};
  return Engine::Json::Write(*Extras);
}

ImpressionData ImpressionData::MergeImpressionData(const ImpressionData& load, const ImpressionData& display) {
  ImpressionData merged = load;
  for (auto text : {&ImpressionData::AdUnitId, &ImpressionData::NetworkLineItemId, &ImpressionData::CreativeId,
                    &ImpressionData::Precision, &ImpressionData::Network}) {
    if (!(display.*text).empty()) merged.*text = display.*text;
  }
  if (display.NetworkType != AdNetworkType::UNKNOWN) merged.NetworkType = display.NetworkType;
  if (!AdUtils::IsZero(display.Revenue) && !AdUtils::AreEqual(display.Revenue, load.Revenue)) {
    merged.Revenue = display.Revenue;
  }
  return merged;
}

// Both enumerations have the same values.
NextOpportunity::NextOpportunity(const FrequencyCapping::NextOpportunity& next)
    : Type(NextOpportunityType(next.Type)), NextTime(next.NextTime) {}

}  // namespace Kestrix::Ads
