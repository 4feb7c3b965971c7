#pragma once

#include "sdk/ads/managers/BannerAdsManager.h"
#include "sdk/ads/managers/RewardedAdsManager.h"

namespace Kestrix::Ads {

class ProviderManager;

// The managers of all ad types.
struct AdTypeManagers : Engine::Object {
  explicit AdTypeManagers(AdsEvents& events);
  AdTypeManager* Of(AdType type);                // null for types without ads
  FullScreenAdManager& FullScreen(AdType type);  // all types except banners

  Ads::RtbManager RtbManager;
  FullScreenAdManager Interstitial, OfferWall;
  RewardedAdsManager Rewarded;
  BannerAdsManager Banner;
};

// Starts the ad networks once the game has called Init and the publisher's settings are available. It tells them who
// the player is and what the player consents to. For a player who is shielded from ads, no network is started or
// informed.
class AdsManagerService : public Engine::Object {
 public:
  explicit AdsManagerService(AdsEvents& events);
  void Init(bool isDebug);
  AdTypeManagers* Managers() const { return _managers.get(); }  // null until there are adapters
  // True once each network with ads has started, failed or been skipped.
  bool IsInitialized() const;
  void GrantGdprConsent();
  void RevokeGdprConsent();
  void ShowMediationDebugger();

 private:
  void ListenToPlayer();
  void TryStart();
  void StartProviders();
  void HandleOfferWallStarted(bool hasSucceeded);
  void HandleProviderFinished();
  void SendGdprConsent();
  void LoadAllAdTypes();

  AdsEvents& _events;
  bool _isWanted = false, _hasSettings = false;  // the networks start once both are true
  bool _isDebug = false;
  bool _isOfferWallFinished = false;  // its network has started or failed
  bool _isFinished = false;           // IsInitialized has become true
  Engine::Owned<AdTypeManagers> _managers;
};

}  // namespace Kestrix::Ads
