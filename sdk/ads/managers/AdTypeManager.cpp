#include "sdk/ads/managers/AdTypeManager.h"

#include "sdk/ads/networks/AdsAdapterRepository.h"

namespace Kestrix::Ads {

static AdsAdapterRepository& Adapters() { return KestrixServiceFactory::GetService<AdsAdapterRepository>(); }

AdTypeManager::AdTypeManager(AdType type, Ads::RtbManager& rtbManager)
    : Main(type, Adapters().MediatorAdapters[type]),
      Rtb(type, Adapters().RtbMediatorAdapters[type]),
      CurrentShow(Main.Show),
      RtbManager(rtbManager),
      _type(type) {}

// ---- Loads and shows

AdTypeManager::AdSource::AdSource(AdType type, Engine::Ref<MediatorAdapter> adapter)
    : Adapter(std::move(adapter)),
      Mediator(Adapter ? Adapter->GetAdMediator() : AdMediator::NONE),
      Load(std::make_shared<LoadFunnel>(type, Mediator)),
      Show(std::make_shared<ShowFunnel>(type, Mediator)) {}

void AdTypeManager::BeginLoad(AdSource& source, std::optional<double> floorPrice, bool isRefresh) {
  source.Load = std::make_shared<LoadFunnel>(_type, source.Mediator);
  source.Load->FromRefresh = isRefresh;
  source.Load->SetIsLoading(GetAdUnit(), floorPrice);
}
void AdTypeManager::BeginShow(AdSource& source, const Placement& placement, bool isRefresh) {
  CurrentShow = source.Show = std::make_shared<ShowFunnel>(_type, source.Mediator, placement);
  CurrentShow->FromRefresh = isRefresh;
  CurrentShow->SetIsRequested(GetAdUnit());
}
void AdTypeManager::RecordImpression() { SupplyService.HandleImpression(_type, CurrentShow->Placement); }

static void CallNetwork(const Engine::Event<std::string>& failed, const std::function<void()>& request) {
  try {
    request();
  } catch (const std::exception& error) {
    failed.Raise(FailureInfo{AdFailureReason::EXCEPTION, error.what()}.ToJsonString());
  }
}
void AdTypeManager::RequestLoad(const AdSource& source, const std::function<void(MediatorAdapter&)>& request) const {
  CallNetwork(source.Adapter->Listeners().Of(_type).LoadFailed, [&] { request(*source.Adapter); });
}
void AdTypeManager::RequestShow(const AdSource& source, const std::function<void(MediatorAdapter&)>& request) const {
  CallNetwork(source.Adapter->Listeners().Of(_type).ShowFailed, [&] { request(*source.Adapter); });
}

std::vector<AdAttribute> AdTypeManager::LastAdInfo() const {
  const auto load = CurrentShow->LoadFunnel();
  return {{"ad_type", Engine::EnumName(_type)},         {"mediator", Engine::EnumName(CurrentShow->Mediator)},
          {"network", CurrentShow->Impression.Network}, {"creative_id", CurrentShow->Impression.CreativeId},
          {"ad_unit_id", CurrentShow->AdUnitId},        {"load_funnel_id", load ? load->FunnelId : ""},
          {"show_funnel_id", CurrentShow->FunnelId}};
}

// ---- Eligibility

bool AdTypeManager::IsAdPlacementEligible(const Placement& placement) const {
  return SupplyService.GetEligibility(_type, placement).Eligible;
}
NextOpportunity AdTypeManager::GetAdNextOpportunity(const Placement& placement) const {
  return SupplyService.GetNextOpportunity(_type, placement);
}

std::optional<Refusal> AdTypeManager::FindRefusal(bool isShielded, const std::optional<Placement>& placement) const {
  if (isShielded) return RefusalOfShield();
  const EligibleResult result = SupplyService.GetEligibility(_type, placement);
  return result.Eligible ? std::nullopt : std::optional(Refusal(result.Reason, "Ads Supply"));
}
bool AdTypeManager::IsPlayerShieldEnabled() const {
  return ShieldService.IsStaticShieldEnabled() || ShieldService.IsDynamicShieldEnabled();
}
Refusal AdTypeManager::RefusalOfShield() const {
  const auto& rule = ShieldService.IsStaticShieldEnabled() ? ShieldService.GetStaticRuleTriggered()
                                                           : ShieldService.GetDynamicRuleTriggered();
  return {AdSkipReason::AD_DISABLED, "Player Shield - " + (rule ? rule->ToText() : "")};
}

bool AdTypeManager::IsEnabled(const AdSource& source) const {
  return &source == &Rtb ? IsRtbEnabled() : Main.Adapter->DemandConfig.IsAdTypeEnabled(_type);
}
bool AdTypeManager::ShouldTrackRtbDemandConfigDisabled() const {
  return Rtb.Adapter && RtbManager.IsPexwoldEnabled() &&
         (RtbManager.IsProviderInitialized() || !RtbManager.IsProviderEnabled());
}

void AdTypeManager::SkipLoadOpportunity(const Refusal& refusal) const {
  LoadFunnel(_type, Main.Mediator).SetIsOppSkipped(refusal.Reason, refusal.Detail);
}
void AdTypeManager::SkipShowOpportunity(const Placement& placement, const Refusal& refusal) const {
  ShowFunnel(_type, Main.Mediator, placement).SetIsOppSkipped(refusal.Reason, refusal.Detail);
}

}  // namespace Kestrix::Ads
