#pragma once

#include "sdk/ads/networks/MediatorAdapter.h"
#include "sdk/ads/networks/NetworkLibrary.h"

namespace Kestrix::Ads {

// Tapjoy provides the offer wall.
class TapjoyAdapter : public MediatorAdapter {
 public:
  TapjoyAdapter(const Ads::UserInfo& userInfo, bool isDebug)
      : MediatorAdapter(DemandConfig::Get(ProviderType::TAPJOY), userInfo, isDebug) {}
  ProviderType GetAdProvider() const override { return ProviderType::TAPJOY; }
  AdMediator GetAdMediator() const override { return AdMediator::TAPJOY; }

  void Init() override;
  void SetUserInfo(const Ads::UserInfo& userInfo) override;
  void SetDataSharingConsentStatus(bool isGranted) override;
  void SetGdprConsent(bool isGranted) override { _bridge.Call<void>("setGdprConsentStatusTapjoy", isGranted); }
  void SetIsAgeRestricted(bool isRestricted) override { _bridge.Call<void>("setIsAgeRestrictedTapjoy", isRestricted); }

  std::string GetAdUnit(AdType type) const override { return DemandConfig.ConfigOf(type).PlacementId; }
  std::string GetOfferwallTag() const override { return DemandConfig.ConfigOf(AdType::OFFERWALL).ContentCardTag; }
  bool IsAvailable(AdType) const override { return _bridge.Call<bool>("isOfferwallAvailable"); }
  ImpressionData GetImpressionData(const std::string&) const override { return {.Network = "tapjoy"}; }
  void Load(AdType type, float floorPrice = 0) override;
  void Show(AdType type, const std::string& placementName, const std::optional<Reward>& reward = {}) override;

 private:
  std::string EncodedUserInfo() const;
  const NetworkLibrary _bridge{"com.kestrix.ads.TapjoyBridge"};
};

}  // namespace Kestrix::Ads
