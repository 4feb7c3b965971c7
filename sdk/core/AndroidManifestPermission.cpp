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

void AndroidManifestPermission::RequestPermission(DangerousAndroidPermission permission, Callbacks callbacks) {
  _callbacks = std::move(callbacks);
  Manager().Call<void>("requestPermission", AndroidName(permission));
}

void AndroidManifestPermission::RunCallback(ICoreApi::PermissionCallback Callbacks::* callback,
                                            const std::string& permission) {
  // Moved first, since the callback may request the next permission.
  const Callbacks callbacks = std::exchange(_callbacks, {});
  (callbacks.*callback)(permission);
}

}  // namespace Kestrix
