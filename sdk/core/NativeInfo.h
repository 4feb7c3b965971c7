#pragma once

#include <optional>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Kestrix {

// The permission to track the player across apps; Invalid on devices that never ask for it.
ENUM(IDFAPermissionStatus, NotDetermined, Restricted, Denied, Authorized, Invalid);
ENUM(Store, Apple, Google, Amazon, Samsung, Huawei, Flexion);

// Information about the device and the app; "unknown" if not available. escapeUrl: encodes the text for use in an
// address. Thread-safe.
struct NativeInfo {
  static std::string GetAppVersion(bool escapeUrl = false);      // never encoded
  static std::string GetAppBuildNumber(bool escapeUrl = false);  // "0": unknown
  static std::string GetPackageName();
  static std::string GetPlatform();  // "android"
  static std::string GetStore();     // "google"
  static Store GetHalvorStore();
  static std::string GetWebStore();
  static std::string GetInstallId();

  static std::string GetOSName(bool escapeUrl = false);
  static std::string GetOSVersion(bool escapeUrl = false);       // "13/api-33(x)"
  static std::string GetOSVersionShort(bool escapeUrl = false);  // "13"
  static std::string GetOpenGLESVersion(bool escapeUrl = false);
  static std::string GetLocale(bool escapeUrl = false);
  static std::string GetSystemLanguage(bool escapeUrl = false);  // "english"
  static int32_t GetTimeZoneOffset();

  static std::string GetDeviceBrand(bool escapeUrl = false);
  static std::string GetDeviceManufacturer(bool escapeUrl = false);
  static std::string GetDeviceModel(bool escapeUrl = false, bool replaceSpaceWithUnderscore = false);
  static std::string GetNativeDeviceModel(bool escapeUrl = false);
  static std::string GetDeviceProductModelCode();
  static std::string GetDeviceCarrier(bool escapeUrl = false);
  static std::string GetNetworkType(bool escapeUrl = false);
  static std::string GetMacAddress(bool colonDelimited);
  static std::string GetDeviceID(bool escapeUrl = false);
  static std::string GetAndroidID(bool escapeUrl = false);
  static std::string GetIdForVendor(bool escapeUrl = false);
  static float GetBatteryLevel();
  static std::optional<bool> IsRooted();
  static bool IsEmulator();  // always false: use the check in CoreApi

  static std::string GetAdId(bool escapeUrl = false);
  static bool IsAdTrackingEnabled();
  static IDFAPermissionStatus IDFAStatus();
  static bool GetPushNotificationsEnabled();
  static void GetPushNotificationsEnabledAsync(Engine::Callback<void(bool)> action);

  static Engine::OrderedMap<std::string, std::string> GetInfoDictionary(bool escapeUrl, bool macAddressWithColons);
  static std::string GetNativeInfoString();  // all of it, for debugging
  static void LogNativeInfo();
};

}  // namespace Kestrix
