#pragma once

#include "sdk/ads/networks/MediatorAdapter.h"

namespace Kestrix::Ads {

// Soomla measures the ads of other networks and delivers none.
class SoomlaAdapter : public MediatorAdapter {
 public:
  SoomlaAdapter(const Ads::UserInfo& userInfo, bool isDebug)
      : MediatorAdapter(DemandConfig::Get(ProviderType::SOOMLA), userInfo, isDebug) {}
  ProviderType GetAdProvider() const override { return ProviderType::SOOMLA; }
  AdMediator GetAdMediator() const override { return AdMediator::MAX; }
  void Init() override;
  void SetUserInfo(const Ads::UserInfo& userInfo) override;
};

}  // namespace Kestrix::Ads
