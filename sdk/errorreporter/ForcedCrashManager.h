#pragma once

#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::ErrorReporter {

// For platforms without a way to crash on purpose: throws NotSupportedError.
struct StubForcedCrashManager : Engine::Object, IForcedCrashManager {
  void TriggerNativeCrash() override { Refuse("TriggerNativeCrash"); }
  void TriggerAndroidRuntimeException() override { Refuse("TriggerAndroidRuntimeException"); }
  void TriggerAndroidOutOfRangeException() override { Refuse("TriggerAndroidOutOfRangeException"); }

 private:
  [[noreturn]] void Refuse(const std::string& operation) const;
};

// Crashes in the engine itself.
struct EngineForcedCrashManager : StubForcedCrashManager {
  void TriggerNativeCrash() override;
};

// Crashes in the device's native layer.
struct AndroidForcedCrashManager : Engine::Object, IForcedCrashManager {
  void TriggerNativeCrash() override;
  void TriggerAndroidRuntimeException() override;
  void TriggerAndroidOutOfRangeException() override;
};

}  // namespace Kestrix::ErrorReporter
