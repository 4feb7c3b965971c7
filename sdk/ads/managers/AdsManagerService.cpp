#include "sdk/ads/managers/AdsManagerService.h"

#include "sdk/ads/DelayedActionUtils.h"
#include "sdk/ads/networks/AdsAdapterRepository.h"
#include "sdk/ads/networks/PlatformHelper.h"
#include "sdk/core/Providers.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"

namespace Kestrix::Ads {

using enum AdType;
using Factory = KestrixServiceFactory;

static AdsAdapterRepository& Adapters() { return Factory::GetService<AdsAdapterRepository>(); }
static bool IsShielded() { return Factory::GetService<PlayerShieldService>().IsStaticShieldEnabled(); }

// Calls a member function on the managers of all networks.
template <class... P, class... A>
static void NotifyAll(void (ProviderManager::*operation)(P...), const A&... arguments) {
  for (const auto& [provider, manager] : Adapters().ProviderManagers) { ((*manager).*operation)(arguments...); }
}

// ---- The managers

AdTypeManagers::AdTypeManagers(AdsEvents& events)
    : Interstitial(INTERSTITIAL, RtbManager, events.Interstitial),
      OfferWall(OFFERWALL, RtbManager, events.OfferWall),
      Rewarded(RtbManager, events.Rewarded),
      Banner(RtbManager, events.Banner) {}

AdTypeManager* AdTypeManagers::Of(AdType type) {
  if (type == NONE || type == NATIVE) return nullptr;
  return type == BANNER ? static_cast<AdTypeManager*>(&Banner) : &FullScreen(type);
}
FullScreenAdManager& AdTypeManagers::FullScreen(AdType type) {
  return type == REWARDED ? Rewarded : type == OFFERWALL ? OfferWall : Interstitial;
}

// ---- The start

AdsManagerService::AdsManagerService(AdsEvents& events) : _events(events) {
  ListenToPlayer();
  if (auto settings = RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi) {
    settings->OnFetchCompleted().Add(Engine::Bind(this, [this] {
      _hasSettings = true;
      TryStart();
    }));
  }
}

void AdsManagerService::Init(bool isDebug) {
  _isWanted = true;
  _isDebug = isDebug;
  TryStart();
}

static UserInfo CurrentUser() {
  return {Factory::GetService<UserIdProvider>().UserId.Get(),
          Factory::GetService<DeviceTokenProvider>().DeviceToken.Get()};
}

void AdsManagerService::TryStart() {
  if (_managers || !_isWanted || !_hasSettings) return;
  for (const auto& service : Factory::GetService<AdsServiceRepository>().MediatorServices) {
    service->RegisterAdapters(_isDebug, CurrentUser());
  }
  _managers = Engine::MakeOwned<AdTypeManagers>(_events);
  if (IsShielded()) {
    NotifyAll(&ProviderManager::SetInitializationSkipped);
  } else {
    StartProviders();
  }
  HandleProviderFinished();
}

// If an ad library fails, only its own ads are missing; the others still start.
static void Start(ProviderManager& manager) {
  bool hasFailed = true;
  Engine::FrameClock::Guard("An ad network failed to start", [&] {
    manager.Init();
    hasFailed = false;
  });
  if (hasFailed) manager.SetInitializationSkipped();
}

// Starts the offer wall's network first; the others follow when it has started or failed.
void AdsManagerService::StartProviders() {
  Factory::GetService<PlatformHelper>().CreateAdsFragment();
  // Added first, so that Facebook receives the consent before the game is notified.
  if (const auto& main = Adapters().MainProviderManager) {
    main->OnInitializationFinished.Add(Engine::Bind(this, [](bool) {
      const bool isGranted = Factory::GetService<AdsPrivacyFlagsService>().GetDataSharingConsentStatus();
      Adapters().FacebookAdapter.SetDataSharingConsentStatus(isGranted);
    }));
  }
  for (const auto& [provider, manager] : Adapters().ProviderManagers) {
    manager->OnInitializationFinished.Add(Engine::Bind(this, [this](bool) { HandleProviderFinished(); }));
  }
  auto& offerWall = *Adapters().ProviderManagers[ProviderType::TAPJOY];
  offerWall.OnInitializationFinished.Add(Engine::Bind<&AdsManagerService::HandleOfferWallStarted>(this));
  Start(offerWall);
}

void AdsManagerService::HandleOfferWallStarted(bool hasSucceeded) {
  if (std::exchange(_isOfferWallFinished, true)) return;
  for (const auto& [provider, manager] : Adapters().ProviderManagers) {
    if (!manager->IsInitializationFinished()) Start(*manager);
  }
  (hasSucceeded ? _events.OfferWallInitSuccess : _events.OfferWallInitFailure).Notify();
}

// Doesn't wait for Soomla, which delivers no ads.
bool AdsManagerService::IsInitialized() const {
  return _managers && std::ranges::all_of(Adapters().ProviderManagers, [](const auto& entry) {
           const auto& [provider, manager] = entry;
           return provider == ProviderType::SOOMLA || manager->IsInitializationFinished();
         });
}

void AdsManagerService::HandleProviderFinished() {
  if (!IsInitialized() || std::exchange(_isFinished, true)) return;
  if (!IsShielded()) {
    SendGdprConsent();
    const auto& main = Adapters().MainProviderManager;
    _managers->RtbManager.FetchRtbAdUnitsInfo(main ? main->GetCountry() : "");
  }
  EventPayload(EventType::AD_INIT_COMPLETED)
      .With(EventKey::AD_TRACKING_ENABLED, Factory::GetService<PlatformHelper>().IsAdTrackingEnabled())
      .With(EventKey::ADS_DEMAND_CONFIG, DemandConfig::GetTrackingInfo())
      .AddIsSessionTracked()
      .Send();
  LoadAllAdTypes();
  _events.InitializationFinished.Notify();
}

void AdsManagerService::LoadAllAdTypes() {
  for (AdType type : {INTERSTITIAL, REWARDED, OFFERWALL}) {
    const double delay = AdsInternalConfig::GetInitDelaySeconds(type);
    if (delay < 0) continue;  // loaded only on the game's request
    DelayedActionUtils::ExecuteAfterTime(delay,
                                         Engine::Bind(this, [this, type] { _managers->FullScreen(type).Load(false); }));
  }
}

// ---- The player and the player's consents

void AdsManagerService::ListenToPlayer() {
  auto whileUnshielded = [this](auto operation) {
    return Engine::Bind(this, [this, operation](bool value) {
      if (_managers && !IsShielded()) operation(value);
    });
  };
  auto& consent = Factory::GetService<AdsPrivacyFlagsService>();
  consent.OnAgeRestrictedStatusChanged.Add(
      whileUnshielded([](bool isRestricted) { NotifyAll(&ProviderManager::SetIsAgeRestricted, isRestricted); }));
  consent.OnDataSharingConsentStatusChanged.Add(whileUnshielded([](bool isGranted) {
    NotifyAll(&ProviderManager::SetDataSharingConsentStatus, isGranted);
    Adapters().FacebookAdapter.SetDataSharingConsentStatus(isGranted);
  }));
  consent.OnGdprConsentStatusChanged.Add(
      whileUnshielded([](bool isGranted) { NotifyAll(&ProviderManager::SetGdprConsent, isGranted); }));

  const Engine::Callback<void(const std::string&)> update = Engine::Bind(this, [this](const std::string&) {
    if (_managers && !IsShielded()) NotifyAll(&ProviderManager::SetUserInfo, CurrentUser());
  });
  Factory::GetService<UserIdProvider>().UserId.Changed().Add(update);
  Factory::GetService<DeviceTokenProvider>().DeviceToken.Changed().Add(update);
}

// Passes the player's decision to all networks, since some may not have received it. The main mediator may have asked
// the player itself.
void AdsManagerService::SendGdprConsent() {
  const auto& main = Adapters().MainProviderManager;
  const auto status = main ? main->GetGdprConsentStatus() : GdprConsentStatus::UNKNOWN;
  const auto& consent = Factory::GetService<AdsPrivacyFlagsService>();
  if (status == GdprConsentStatus::YES || status == GdprConsentStatus::NO) {
    NotifyAll(&ProviderManager::SetGdprConsent, status == GdprConsentStatus::YES);
  } else if (consent.IsGdprConsentStatusSet()) {
    NotifyAll(&ProviderManager::SetGdprConsent, consent.GetGdprConsentStatus());
  }
  if (AdsInternalConfig::ShouldForceGDPRConsent()) NotifyAll(&ProviderManager::GrantGdprConsent);
}

void AdsManagerService::GrantGdprConsent() {
  if (!IsInitialized()) return;
  NotifyAll(&ProviderManager::GrantGdprConsent);
  EventPayload(EventType::AD_GDPR_GRANTED).Send();
}
void AdsManagerService::RevokeGdprConsent() {
  if (!IsInitialized()) return;
  NotifyAll(&ProviderManager::RevokeGdprConsent);
  EventPayload(EventType::AD_GDPR_REVOKED).Send();
}

void AdsManagerService::ShowMediationDebugger() {
  if (IsInitialized() && Adapters().MainProviderManager) Adapters().MainProviderManager->ShowMediationDebugger();
}

}  // namespace Kestrix::Ads
