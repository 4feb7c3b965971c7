#pragma once

#include "sdk/core/AndroidEmulatorDetector.h"
#include "sdk/core/AndroidManifestPermission.h"
#include "sdk/core/CorePackage.h"

namespace Kestrix {

class CoreApi : public Engine::Object, public ICoreApi, public IDeepLinkBroadcaster {
 public:
  std::string UserId() const override;
  bool UserEmailExists() const override;
  std::string GooglePlayAdId() const override;
  bool GooglePlayAdTrackingEnabled() const override;

  Engine::Event<>& OnKestrixSDKInitComplete() override { return _onInitComplete; }
  Engine::Event<const std::string&>& OnDeepLinkRequested() override { return _onDeepLink; }
  Engine::Event<int32_t>& OnMemoryWarning() override { return _onMemoryWarning; }
  Engine::Event<bool>& OnApplicationFocusChanged() override { return _onFocusChanged; }
  Engine::Event<>& OnSetupDeferred() override { return _onSetupDeferred; }

  void SetUserData(const std::string& userName, const std::string& email, const std::string& firstName,
                   const std::string& lastName) override;
  void SetProfileUserId(const std::string& userId) override;
  void RemoveProfileUserId() override { SetProfileUserId(""); }
  void RequestAppReview(bool useFakeAppReview) override;
  void SetGameLocale(const std::string& gameLocale) override;
  void ShowAppInfo() override { AndroidManifestPermission::ShowAppInfo(); }
  void SetReadyForDeepLinks() override;
  void NotifyDeeplink(const std::string& link) override;

  void RequestPermission(DangerousAndroidPermission permission, PermissionCallback permitted,
                         PermissionCallback notPermittedShowRationale, PermissionCallback notPermitted) override;
  bool CheckPermission(DangerousAndroidPermission permission) const override {
    return AndroidManifestPermission::IsPermitted(permission);
  }
  void CheckIsAndroidEmulator(Engine::Callback<void(bool)> callback) override;
  void RemoveCheckAndroidEmulatorCallback(const Engine::Callback<void(bool)>& callback) override;

 private:
  Engine::Event<> _onInitComplete, _onSetupDeferred;
  Engine::Event<const std::string&> _onDeepLink;
  Engine::Event<int32_t> _onMemoryWarning;
  Engine::Event<bool> _onFocusChanged;
  std::vector<std::string> _pendingDeepLinkRequests;
  bool _readyForDeepLinks = false;
};

}  // namespace Kestrix
