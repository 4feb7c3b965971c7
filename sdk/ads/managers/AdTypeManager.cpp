#include "sdk/ads/managers/AdTypeManager.h"

#include "sdk/ads/networks/AdsAdapterRepository.h"

namespace Kestrix::Ads {

static AdsAdapterRepository& Adapters() { return KestrixServiceFactory::GetService<AdsAdapterRepository>(); }

AdTypeManager::AdTypeManager(AdType type, Ads::RtbManager& rtbManager)
    : Adapter(Adapters().MediatorAdapters[type]),
      RtbAdapter(Adapters().RtbMediatorAdapters[type]),
      RtbManager(rtbManager),
      _type(type) {
  MainLoadFunnel = CreateLoadFunnel();
  if (RtbAdapter) RtbLoadFunnel = CreateRtbLoadFunnel();
  ShowFunnel = std::make_shared<Ads::ShowFunnel>(type, Adapter->GetAdMediator());
}

std::shared_ptr<LoadFunnel> AdTypeManager::CreateLoadFunnel() const {
  return std::make_shared<LoadFunnel>(_type, Adapter->GetAdMediator());
}
std::shared_ptr<LoadFunnel> AdTypeManager::CreateRtbLoadFunnel() const {
  return std::make_shared<LoadFunnel>(_type, RtbAdapter ? RtbAdapter->GetAdMediator() : AdMediator::NONE);
}

// ---- May an ad be shown?

EligibleResult AdTypeManager::GetPlacementEligibility(const std::optional<Placement>& placement) const {
  return SupplyService.GetEligibility(_type, placement);
}
NextOpportunity AdTypeManager::GetAdNextOpportunity(const Placement& placement) const {
  return SupplyService.GetNextOpportunity(_type, placement);
}
void AdTypeManager::RecordImpression() { SupplyService.HandleImpression(_type, ShowFunnel->Placement); }

void AdTypeManager::SkipLoadOpportunity(const std::string& reason, const std::string& reasonDetail) const {
  CreateLoadFunnel()->SetIsOppSkipped(reason, reasonDetail);
}
void AdTypeManager::SkipShowOpportunity(const Placement& placement, const std::string& reason,
                                        const std::string& reasonDetail) const {
  Ads::ShowFunnel(_type, Adapter->GetAdMediator(), placement).SetIsOppSkipped(reason, reasonDetail);
}

bool AdTypeManager::ShouldTrackRtbDemandConfigDisabled() const {
  return RtbAdapter && RtbManager.IsPexwoldEnabled() &&
         (RtbManager.IsProviderInitialized() || !RtbManager.IsProviderEnabled());
}

// ---- The player shield

bool AdTypeManager::IsPlayerShieldEnabled() const {
  return ShieldService.IsStaticShieldEnabled() || ShieldService.IsDynamicShieldEnabled();
}
std::string AdTypeManager::GetPlayerShieldSkipReasonDetail() const {
  const auto& rule = ShieldService.IsStaticShieldEnabled() ? ShieldService.GetStaticRuleTriggered()
                                                           : ShieldService.GetDynamicRuleTriggered();
  return "Player Shield - " + (rule ? rule->ToText() : "");
}

}  // namespace Kestrix::Ads
