#pragma once

#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::ErrorReporter {

// Where there is no way to crash on purpose: NotSupportedError.
struct StubForcedCrashManager : Engine::Object, IForcedCrashManager {
  void TriggerNativeCrash() override { Refuse("TriggerNativeCrash"); }
  void TriggerAndroidRuntimeException() override { Refuse("TriggerAndroidRuntimeException"); }
  void TriggerAndroidOutOfRangeException() override { Refuse("TriggerAndroidOutOfRangeException"); }

 private:
  [[noreturn]] void Refuse(const std::string& operation) const;
};

// By the engine itself.
struct EngineForcedCrashManager : StubForcedCrashManager {
  void TriggerNativeCrash() override;
};

// On the device's side of the bridge.
struct AndroidForcedCrashManager : Engine::Object, IForcedCrashManager {
  void TriggerNativeCrash() override;
  void TriggerAndroidRuntimeException() override;
  void TriggerAndroidOutOfRangeException() override;
};

}  // namespace Kestrix::ErrorReporter
