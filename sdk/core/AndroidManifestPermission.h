#pragma once

#include "sdk/core/CorePackage.h"

namespace Kestrix {

// Requests permissions from the player, one at a time: a new request replaces an unanswered one.
class AndroidManifestPermission : public Engine::Object {
 public:
  struct Answers {
    ICoreApi::PermissionAnswer Permitted, NotPermittedShowRationale, NotPermitted;
  };
  static bool IsPermitted(DangerousAndroidPermission permission);
  static void ShowAppInfo();  // the page of the device's settings
  void RequestPermission(DangerousAndroidPermission permission, Answers answers);
  void Answer(ICoreApi::PermissionAnswer Answers::* answer, const std::string& permission);

 private:
  Answers _answers;
};

}  // namespace Kestrix
