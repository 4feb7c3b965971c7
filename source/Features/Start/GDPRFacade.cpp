#include "source/Features/Start/GDPRFacade.h"

#include "sdk/ads/AdsPackage.h"
#include "sdk/core/CorePackage.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<GDPRFacade> _entry(3);

void GDPRFacade::InformConsentToAdsApi() {
  if (!IsGDPRConsentDefined()) return;
  bool isGranted = GetGDPRConsent();
  if (!WasAdsApiInformed() || AdsApiInformedValue() != isGranted) InformAdsAPI(isGranted);
}

void GDPRFacade::InformAdsAPI(bool isGranted) {
  auto ads = Kestrix::Ads::AdsPackage::AdsApi;
  if (!ads) return;
  if (ads->IsInitialized()) return PassConsent(isGranted);
  ads->SetOnInitializationFinished(Engine::Bind(this, [this, isGranted] { PassConsent(isGranted); }));
}

void GDPRFacade::PassConsent(bool isGranted) {
  if (auto consent = Kestrix::CorePackage::ConsentApi) consent->SetGdprGranted(isGranted);
  _gdprDataProvider.SetAdsApiInformedValue(isGranted);
}

}  // namespace Quib
