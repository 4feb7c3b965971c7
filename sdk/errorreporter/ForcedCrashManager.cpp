#include "sdk/errorreporter/ForcedCrashManager.h"

#include "engine/core/Error.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"

namespace Kestrix::ErrorReporter {

void StubForcedCrashManager::Refuse(const std::string& operation) const {
  throw Engine::NotSupportedError(Engine::TypeName(typeid(*this)) + "::" + operation + " Unsupported platform");
}

void EngineForcedCrashManager::TriggerNativeCrash() { Engine::CrashNow(); }

static Engine::JavaObject NativeManager() {
  return Engine::JavaObject::Class("com.brisomi.sdk.errorreporter.ForcedCrashNativeManager");
}
void AndroidForcedCrashManager::TriggerNativeCrash() { NativeManager().Call<void>("ScheduleNativeCrash", 1); }
void AndroidForcedCrashManager::TriggerAndroidRuntimeException() {
  NativeManager().Call<void>("TriggerRuntimeException");
}
void AndroidForcedCrashManager::TriggerAndroidOutOfRangeException() {
  NativeManager().Call<void>("TriggerOutOfRangeException");
}

}  // namespace Kestrix::ErrorReporter
