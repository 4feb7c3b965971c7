#include "sdk/core/ConsentProvider.h"

namespace Kestrix {

std::string ConsentName(PlayerConsentData data) {
  static constexpr const char* names[] = {"share_data", "COPPA", "GDPR"};
  return names[size_t(data)];
}

static PlayerConsentStatus StatusOf(int32_t stored) {
  return stored == 0 || stored == 1 ? PlayerConsentStatus(stored) : PlayerConsentStatus::Unknown;
}

ConsentProvider::ConsentProvider(PlayerConsentData data, PlayerConsentStatus otherwise, IBrisomiPlayerPrefs& prefs)
    : _data(data),
      _key("Brisomi.PlayerProfile." + Engine::EnumName(data) + "Consent"),
      _prefs(prefs),
      _status(StatusOf(prefs.GetInt(_key, int32_t(otherwise)))),
      _consentString(prefs.GetString(_key + "String")) {}

bool ConsentProvider::Apply(bool isGranted, const std::string& consentString) {
  auto status = isGranted ? PlayerConsentStatus::Granted : PlayerConsentStatus::Revoked;
  bool isSameText = consentString.empty() || consentString == _consentString;
  if (!_isInitialValue && status == _status && isSameText) return false;
  _isInitialValue = false;
  _status = status;
  _consentString = consentString;
  _prefs.SetInt(_key, int32_t(status));
  if (!consentString.empty()) _prefs.SetString(_key + "String", consentString);
  _prefs.Save();
  OnConsentStatusChanged.Raise({_data, isGranted});
  return true;
}

}  // namespace Kestrix
