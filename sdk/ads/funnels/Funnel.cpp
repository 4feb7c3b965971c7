#include "sdk/ads/funnels/Funnel.h"

#include "engine/core/Json.h"
#include "engine/files/Crypto.h"
#include "sdk/ads/config/ExactJson.h"

namespace Kestrix::Ads {

Funnel::Funnel(Ads::AdType adType, AdMediator mediator, Ads::Placement placement)
    : FunnelId(Engine::Uuid()),
      StartTime(Engine::Time::Utc()),
      AdType(adType),
      Placement(std::move(placement)),
      Mediator(mediator) {}

FailureInfo FailureInfo::Parse(const std::string& failureInfoJson) {
  const Engine::Any json = Engine::Json::TryParse(failureInfoJson).value_or(nullptr);
  if (!json.Is<Engine::ValueMap>()) return {.ReasonDetail = failureInfoJson};
  auto reason = FindExact<std::string>(json, "reason");
  auto knownReason = Engine::EnumValue<AdFailureReason>(reason.value_or("UNSPECIFIED"), true);
  if (!knownReason) return {.ReasonDetail = failureInfoJson};
  return {*knownReason, FindExact<std::string>(json, "reason_detail").value_or("")};
}
std::string FailureInfo::ToJsonString() const {
  return Engine::Json::Write(Engine::ValueMap{{"reason", Engine::EnumName(Reason)}, {"reason_detail", ReasonDetail}});
}

}  // namespace Kestrix::Ads
