#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Kestrix {

ENUM(PlayerConsentData, DataSharing, Coppa, Gdpr);
ENUM(PlayerConsentStatus, Revoked = 0, Granted = 1, Unknown = -1);

std::string ConsentName(PlayerConsentData data);  // the name used in events, such as "share_data"

struct Consent {
  PlayerConsentData Data = PlayerConsentData::DataSharing;
  bool IsGranted = false;
  bool operator==(const Consent&) const = default;
};

struct IConsentApi {
  virtual ~IConsentApi() = default;
  virtual void SetCoppaGranted(bool isGranted) = 0;
  virtual void SetGdprGranted(bool isGranted) = 0;  // ignored while a consent-management platform decides
  virtual void SetDataSharingGranted(bool isGranted) = 0;
  virtual bool IsGranted(PlayerConsentData data) const = 0;
  virtual PlayerConsentStatus GetStatus(PlayerConsentData data) const = 0;
  virtual Engine::Event<const Consent&>& OnConsentStatusChanged() = 0;

  // These dialogs belong to a consent-management platform. Until one is ready, they call back immediately with the
  // current status.
  virtual bool ShouldShowGdprConsentDialog() const = 0;
  virtual bool ShouldShowGdprPreferencesDialog() const = 0;
  virtual void ShowGdprConsentDialog(Engine::Callback<void(PlayerConsentStatus)> onClosed = {}) = 0;
  virtual void ShowGdprConsentDialog(Engine::Callback<void()> onClosed) = 0;
  virtual void ShowGdprPreferencesDialog(Engine::Callback<void(PlayerConsentStatus)> onClosed = {}) = 0;
  virtual void ShowGdprPreferencesDialog(Engine::Callback<void()> onClosed) = 0;
  virtual Engine::Event<>& OnConsentManagementPlatformInitialized() = 0;
  virtual bool IsConsentManagementPlatformInitialized() const = 0;
};

// Consent to data sharing, which the publisher's privacy service also stores.
struct IDataSharingConsentApi {
  virtual ~IDataSharingConsentApi() = default;
  virtual bool AutoRefreshEnabled() const = 0;
  virtual void SetAutoRefreshEnabled(bool isEnabled) = 0;
  virtual void TryTriggerRefresh() = 0;  // not within 300 s of the player's own choice
  virtual void OverrideDataSharingConsentUrl(const std::string& url) = 0;
};
struct IDataSharingConsentProvider : IDataSharingConsentApi {
  virtual bool IsConsentGranted() const = 0;
  virtual std::string ConsentType() const = 0;
  virtual void SetConsentGranted(bool isGranted) = 0;
  virtual Engine::Event<bool>& OnIsConsentGrantedChanged() = 0;
  virtual Engine::Event<bool>& OnConsentGrantedChangedLocally() = 0;  // by the player, not by the service
};

}  // namespace Kestrix
