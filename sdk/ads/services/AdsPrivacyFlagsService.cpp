#include "sdk/ads/services/AdsPrivacyFlagsService.h"

#include "sdk/core/CorePackage.h"

namespace Kestrix::Ads {

using enum PlayerConsentData;

static bool IsSet(PlayerConsentData data) {
  return CorePackage::ConsentApi->GetStatus(data) != PlayerConsentStatus::Unknown;
}

AdsPrivacyFlagsService::AdsPrivacyFlagsService() {
  CorePackage::ConsentApi->OnConsentStatusChanged().Add(Engine::Bind(this, [this](const Consent& consent) {
    if (consent.Data == Gdpr) OnGdprConsentStatusChanged.Raise(consent.IsGranted);
    if (consent.Data == DataSharing) OnDataSharingConsentStatusChanged.Raise(consent.IsGranted);
    if (consent.Data == Coppa) OnAgeRestrictedStatusChanged.Raise(consent.IsGranted);
  }));
}

bool AdsPrivacyFlagsService::GetGdprConsentStatus() const { return CorePackage::ConsentApi->IsGranted(Gdpr); }
bool AdsPrivacyFlagsService::IsGdprConsentStatusSet() const { return IsSet(Gdpr); }
bool AdsPrivacyFlagsService::GetDataSharingConsentStatus() const {
  return CorePackage::ConsentApi->IsGranted(DataSharing);
}
bool AdsPrivacyFlagsService::IsAgeRestricted() const { return CorePackage::ConsentApi->IsGranted(Coppa); }
bool AdsPrivacyFlagsService::IsAgeRestrictedSet() const { return IsSet(Coppa); }

}  // namespace Kestrix::Ads
