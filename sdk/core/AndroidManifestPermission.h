#pragma once

#include "sdk/core/CorePackage.h"

namespace Kestrix {

// Requests permissions from the player, one at a time: a new request replaces an unanswered one.
class AndroidManifestPermission : public Engine::Object {
 public:
  struct Callbacks {
    ICoreApi::PermissionCallback Permitted, NotPermittedShowRationale, NotPermitted;
  };
  static bool IsPermitted(DangerousAndroidPermission permission);
  static void ShowAppInfo();  // the page of the device's settings
  void RequestPermission(DangerousAndroidPermission permission, Callbacks callbacks);
  void RunCallback(ICoreApi::PermissionCallback Callbacks::* callback, const std::string& permission);

 private:
  Callbacks _callbacks;
};

}  // namespace Kestrix
