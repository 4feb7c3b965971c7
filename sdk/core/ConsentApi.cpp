#include "sdk/core/ConsentApi.h"

namespace Kestrix {

ConsentApi::ConsentApi(DataSharingConsentProvider& dataSharing) : _dataSharing(dataSharing) {
  for (ConsentProvider* provider : {static_cast<ConsentProvider*>(&_dataSharing), &_coppa, &_gdpr}) {
    provider->OnConsentStatusChanged.Add(
        Engine::Bind(this, [this](const Consent& consent) { _onStatusChanged.Raise(consent); }));
  }
}

const ConsentProvider& ConsentApi::Provider(PlayerConsentData data) const {
  if (data == PlayerConsentData::DataSharing) return _dataSharing;
  return data == PlayerConsentData::Coppa ? _coppa : _gdpr;
}

void ConsentApi::SetGdprGranted(bool isGranted) {
  bool isPlatforms = _platform.Get() && !_gdpr.ConsentString().empty();
  if (!isPlatforms) _gdpr.Apply(isGranted);
}

// ---- The consent-management platform

void ConsentApi::RegisterCmpConsentUpdatedCallback() {
  auto platform = _platform.Get();
  if (!platform) return;
  platform->OnConsentUpdated().Add(Engine::Bind(
      this, [this](const CmpConsentData& consent) { _gdpr.Apply(consent.IsGranted, consent.ConsentString); }));
  platform->OnInitializationCompleted().Add(Engine::Bind(this, [this] { _onPlatformInitialized.Raise(); }));
}

bool ConsentApi::IsConsentManagementPlatformInitialized() const {
  auto platform = _platform.Get();
  return platform && platform->IsConsentManagementPlatformInitialized();
}
bool ConsentApi::ShouldShowGdprConsentDialog() const {
  auto platform = _platform.Get();
  return platform && platform->ShouldShowGdprConsentDialog();
}
bool ConsentApi::ShouldShowGdprPreferencesDialog() const {
  auto platform = _platform.Get();
  return platform && platform->ShouldShowGdprPreferencesDialog();
}

void ConsentApi::Show(void (Platform::*dialog)(StatusHandler), const StatusHandler& onClosed) {
  if (IsConsentManagementPlatformInitialized()) {
    (*_platform.Get().*dialog)(onClosed);
  } else {
    onClosed(_gdpr.Status());
  }
}
void ConsentApi::ShowGdprConsentDialog(StatusHandler onClosed) { Show(&Platform::ShowGdprConsentDialog, onClosed); }
void ConsentApi::ShowGdprConsentDialog(Engine::Callback<void()> onClosed) {
  ShowGdprConsentDialog(StatusHandler([onClosed](PlayerConsentStatus) { onClosed(); }));
}
void ConsentApi::ShowGdprPreferencesDialog(StatusHandler onClosed) {
  Show(&Platform::ShowGdprPreferencesDialog, onClosed);
}
void ConsentApi::ShowGdprPreferencesDialog(Engine::Callback<void()> onClosed) {
  ShowGdprPreferencesDialog(StatusHandler([onClosed](PlayerConsentStatus) { onClosed(); }));
}

}  // namespace Kestrix
