#pragma once

#include "sdk/core/DataSharingConsentProvider.h"
#include "sdk/core/ProvidersApi.h"

namespace Kestrix {

using StatusHandler = Engine::Callback<void(PlayerConsentStatus)>;

struct CmpConsentData {
  bool IsGranted = false;
  std::string ConsentString;
};
// A consent-management platform. A module that contains one registers it:
// ProvidersApi::SetupProvider<IConsentManagementPlatformService>(it, true).
struct IConsentManagementPlatformService {
  virtual ~IConsentManagementPlatformService() = default;
  virtual bool IsConsentManagementPlatformInitialized() const = 0;
  virtual bool ShouldShowGdprConsentDialog() const = 0;
  virtual bool ShouldShowGdprPreferencesDialog() const = 0;
  virtual void ShowGdprConsentDialog(StatusHandler onClosed) = 0;
  virtual void ShowGdprPreferencesDialog(StatusHandler onClosed) = 0;
  virtual Engine::Event<>& OnInitializationCompleted() = 0;
  virtual Engine::Event<const CmpConsentData&>& OnConsentUpdated() = 0;
};

// Combines all consents.
class ConsentApi : public Engine::Object, public IConsentApi {
 public:
  explicit ConsentApi(DataSharingConsentProvider& dataSharing);
  void RegisterCmpConsentUpdatedCallback();  // called when all modules have started
  const std::string& ConsentString(PlayerConsentData data) const { return Provider(data).ConsentString(); }

  void SetCoppaGranted(bool isGranted) override { _coppa.Apply(isGranted); }
  void SetGdprGranted(bool isGranted) override;
  void SetDataSharingGranted(bool isGranted) override { _dataSharing.SetConsentGranted(isGranted); }
  bool IsGranted(PlayerConsentData data) const override { return GetStatus(data) == PlayerConsentStatus::Granted; }
  PlayerConsentStatus GetStatus(PlayerConsentData data) const override { return Provider(data).Status(); }
  Engine::Event<const Consent&>& OnConsentStatusChanged() override { return _onStatusChanged; }

  bool ShouldShowGdprConsentDialog() const override;
  bool ShouldShowGdprPreferencesDialog() const override;
  void ShowGdprConsentDialog(StatusHandler onClosed) override;
  void ShowGdprConsentDialog(Engine::Callback<void()> onClosed) override;
  void ShowGdprPreferencesDialog(StatusHandler onClosed) override;
  void ShowGdprPreferencesDialog(Engine::Callback<void()> onClosed) override;
  Engine::Event<>& OnConsentManagementPlatformInitialized() override { return _onPlatformInitialized; }
  bool IsConsentManagementPlatformInitialized() const override;

 private:
  using Platform = IConsentManagementPlatformService;

  const ConsentProvider& Provider(PlayerConsentData data) const;
  void Show(void (Platform::*dialog)(StatusHandler), const StatusHandler& onClosed);

  AtomicReference<Platform>& _platform = ProvidersApi::SetupProvider<Platform>();
  DataSharingConsentProvider& _dataSharing;
  ConsentProvider _coppa{PlayerConsentData::Coppa}, _gdpr{PlayerConsentData::Gdpr};
  Engine::Event<const Consent&> _onStatusChanged;
  Engine::Event<> _onPlatformInitialized;
};

}  // namespace Kestrix
