#include "sdk/core/CoreAndroidBridge.h"

#include "engine/assets/Scenes.h"
#include "engine/device/Bridge.h"
#include "sdk/core/CoreApi.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {

using Callbacks = AndroidManifestPermission::Callbacks;

DESCRIBE(CoreAndroidBridge, Engine::Object, AndroidMessage, HandleNativeOpenUrl, AndroidTrimMessage,
         OnPermissionGranted, OnPermissionDeniedShowRationale, OnPermissionDenied, OnEmulatorCheckNative);

CoreAndroidBridge::CoreAndroidBridge() {
  Engine::Bridge::Listen("com.kestrix.engine.ICoreAndroidMessage", this);
  Engine::JavaObject::Class("com.kestrix.engine.CoreMessageBridge")
      .Call<void>("setInterfaceImplementation", Engine::Any(*this));
}

void CoreAndroidBridge::AndroidMessage(const std::string& objectName, const std::string& methodName,
                                       const std::string& message) {
  Engine::RunOnMainThread([=] {  // the object may be destroyed by then
    if (Engine::Scenes::FindObject(objectName)) Engine::Scenes::Deliver(objectName, methodName, message);
  });
}

void CoreAndroidBridge::HandleNativeOpenUrl(const std::string& uri) {
  Engine::RunOnMainThread([uri] { KestrixServiceFactory::GetService<CoreApi>().NotifyDeeplink(uri); });
}
void CoreAndroidBridge::AndroidTrimMessage(int32_t level) {
  Engine::RunOnMainThread([level] { KestrixServiceFactory::GetService<CoreApi>().OnMemoryWarning().Raise(level); });
}
void CoreAndroidBridge::OnEmulatorCheckNative(bool isEmulator) {
  KestrixServiceFactory::GetService<AndroidEmulatorDetector>().NotifyAndroidEmulatorResult(isEmulator);
}

// ---- The player's response to a permission request

static void RunCallback(ICoreApi::PermissionCallback Callbacks::* callback, const std::string& permission) {
  Engine::RunOnMainThread(
      [=] { KestrixServiceFactory::GetService<AndroidManifestPermission>().RunCallback(callback, permission); });
}
void CoreAndroidBridge::OnPermissionGranted(const std::string& permission) {
  RunCallback(&Callbacks::Permitted, permission);
}
void CoreAndroidBridge::OnPermissionDeniedShowRationale(const std::string& permission) {
  RunCallback(&Callbacks::NotPermittedShowRationale, permission);
}
void CoreAndroidBridge::OnPermissionDenied(const std::string& permission) {
  RunCallback(&Callbacks::NotPermitted, permission);
}

}  // namespace Kestrix
