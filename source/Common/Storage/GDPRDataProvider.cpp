#include "source/Common/Storage/GDPRDataProvider.h"

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EPersistentDataKey;
using Preferences = PlayerPrefsPersistenceService;

bool GDPRDataProvider::IsGDPRConsentDefined() const { return Preferences::HasSavedData(GDPRConsent); }
bool GDPRDataProvider::GetGDPRConsent() const { return Preferences::GetBool(GDPRConsent); }
void GDPRDataProvider::SetGDPRConsent(bool consent) {
  Preferences::SetBool(GDPRConsent, consent);
  Save();
}
bool GDPRDataProvider::WasAdsApiInformed() const { return Preferences::HasSavedData(GDPRInformedValue); }
bool GDPRDataProvider::GetAdsApiInformedValue() const { return Preferences::GetBool(GDPRInformedValue); }
void GDPRDataProvider::SetAdsApiInformedValue(bool granted) {
  Preferences::SetBool(GDPRInformedValue, granted);
  Save();
}

void GDPRDataProvider::Save() { Preferences::Save(); }
void GDPRDataProvider::DeleteAll() {
  Preferences::DeleteSavedData(GDPRConsent);
  Preferences::DeleteSavedData(GDPRInformedValue);
  Save();
}

}  // namespace Quib
