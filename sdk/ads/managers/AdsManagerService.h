#pragma once

#include "sdk/ads/managers/BannerAdsManager.h"
#include "sdk/ads/managers/RewardedAdsManager.h"

namespace Kestrix::Ads {

class ProviderManager;

// Who looks after the ads of each type.
struct AdTypeManagers : Engine::Object {
  explicit AdTypeManagers(AdsNews& news);
  AdTypeManager* Of(AdType type);                // null: there are no such ads
  FullScreenAdManager& FullScreen(AdType type);  // not for banners

  Ads::RtbManager RtbManager;
  FullScreenAdManager Interstitial, OfferWall;
  RewardedAdsManager Rewarded;
  BannerAdsManager Banner;
};

// Brings up the ad networks, once the game wants ads and the publisher's settings are there, and tells them who the
// player is and what the player consents to. For a player who is shielded from ads no network starts or learns
// anything.
class AdsManagerService : public Engine::Object {
 public:
  explicit AdsManagerService(AdsNews& news);
  void Init(bool isDebug);
  AdTypeManagers* Managers() const { return _managers.get(); }  // null until there are adapters
  bool IsInitialized() const;                                   // each network has started, or never will
  void GrantGdprConsent();
  void RevokeGdprConsent();
  void ShowMediationDebugger();

 private:
  void ListenToPlayer();
  void TryStart();
  void StartProviders();
  void HandleOfferWallStarted(bool hasSucceeded);
  void HandleProviderFinished();
  void TellGdprConsent();
  void LoadAllAdTypes();

  AdsNews& _news;
  bool _isWanted = false, _hasSettings = false;  // the networks start once both are true
  bool _isDebug = false;
  bool _isOfferWallTold = false;  // its network has started, or never will
  bool _isFinished = false;       // so have all
  Engine::Owned<AdTypeManagers> _managers;
};

}  // namespace Kestrix::Ads
