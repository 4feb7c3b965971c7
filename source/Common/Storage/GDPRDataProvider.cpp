#include "source/Common/Storage/GDPRDataProvider.h"

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EPersistentDataKey;

bool GDPRDataProvider::IsGDPRConsentDefined() const { return PlayerPrefsPersistenceService::HasSavedData(GDPRConsent); }
bool GDPRDataProvider::GetGDPRConsent() const { return PlayerPrefsPersistenceService::GetBool(GDPRConsent); }
void GDPRDataProvider::SetGDPRConsent(bool consent) {
  PlayerPrefsPersistenceService::SetBool(GDPRConsent, consent);
  Save();
}
bool GDPRDataProvider::WasAdsApiInformed() const {
  return PlayerPrefsPersistenceService::HasSavedData(GDPRInformedValue);
}
bool GDPRDataProvider::GetAdsApiInformedValue() const {
  return PlayerPrefsPersistenceService::GetBool(GDPRInformedValue);
}
void GDPRDataProvider::SetAdsApiInformedValue(bool granted) {
  PlayerPrefsPersistenceService::SetBool(GDPRInformedValue, granted);
  Save();
}

void GDPRDataProvider::Save() { PlayerPrefsPersistenceService::Save(); }
void GDPRDataProvider::DeleteAll() {
  PlayerPrefsPersistenceService::DeleteSavedData(GDPRConsent);
  PlayerPrefsPersistenceService::DeleteSavedData(GDPRInformedValue);
  Save();
}

}  // namespace Quib
