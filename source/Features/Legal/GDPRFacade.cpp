#include "source/Features/Legal/GDPRFacade.h"

#include "sdk/core/CorePackage.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<GDPRFacade> _entry(3);

GDPRFacade::GDPRFacade(Engine::Ref<GDPRService> gdprService) : _gdprService(std::move(gdprService)) {
  AdvertisementManager::RewardedVideo.OnChanged.Add(Engine::Bind<&GDPRFacade::HandleVideos>(this));
}

void GDPRFacade::HandleVideos(EAdvertisementState state) {
  if (state == EAdvertisementState::Initialized) InformConsentToAdsApi();
}

void GDPRFacade::InformConsentToAdsApi() {
  const bool isGranted = GetGDPRConsent();
  const bool isKnown = WasAdsApiInformed() && AdsApiInformedValue() == isGranted;
  if (!IsGDPRConsentDefined() || isKnown || !AdvertisementManager::Initialized()) return;
  if (auto consent = Kestrix::CorePackage::ConsentApi) consent->SetGdprGranted(isGranted);
  _gdprDataProvider.SetAdsApiInformedValue(isGranted);
}

}  // namespace Quib
