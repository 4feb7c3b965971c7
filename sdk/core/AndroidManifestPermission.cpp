#include "sdk/core/AndroidManifestPermission.h"

#include "engine/device/Bridge.h"

namespace Kestrix {

static Engine::JavaObject Manager() { return Engine::JavaObject::Class("com.kestrix.engine.PermissionManager"); }
static std::string AndroidName(DangerousAndroidPermission permission) {
  return "android.permission." + Engine::EnumName(permission);
}

bool AndroidManifestPermission::IsPermitted(DangerousAndroidPermission permission) {
  return Manager().Call<bool>("hasPermission", AndroidName(permission));
}
void AndroidManifestPermission::ShowAppInfo() { Manager().Call<void>("showAppInfo"); }

void AndroidManifestPermission::RequestPermission(DangerousAndroidPermission permission, Answers answers) {
  _answers = std::move(answers);
  Manager().Call<void>("requestPermission", AndroidName(permission));
}

void AndroidManifestPermission::Answer(ICoreApi::PermissionAnswer Answers::* answer, const std::string& permission) {
  Answers answers = std::exchange(_answers, {});  // moved first, since the callback may request the next permission
  (answers.*answer)(permission);
}

}  // namespace Kestrix
