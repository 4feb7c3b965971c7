/*
 * Feeds the SDK made-up device data through the bridge and the engine's device object, then checks
 * what its providers make of it. The tests cover formatting, rejection of malformed data, the
 * attributes offered to rules, and values that change later, such as the network, the advertising
 * id and the app set id. Network changes and repeated requests depend on elapsed time, so those
 * tests advance frames of one second each.
 */
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/DeviceAttributesProvider.h"
#include "sdk/core/Providers.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix {
namespace {

using Engine::Any;
using Engine::Bridge;

const std::string _layer = "com.kestrix.engine.";

struct DeviceTest : StartedSdk {
  // Names and values alternate in one flat list, as the native layer sends them. Some are
  // deliberately poor: a missing value, an offset that is no number, and a last name without a
  // value, which must not spoil the pairs before it.
  static Engine::ValueList Properties() {
    return {"deviceCarrier",
            "ACME Mobile",
            "idForVendor",
            Any(),
            "adId",
            "",
            "locale",
            "en_US",
            "appBuildNumber",
            "77",
            "deviceBrand",
            "Google/LLC é",
            "deviceManufacturer",
            "Google",
            "deviceModel",
            "GX7",
            "isRooted",
            "TRUE",
            "openGLVersion",
            "OpenGL ES 3.2",
            "timeZoneOffset",
            "no number",
            "androidId",
            "a1",
            "macAddress",
            "",
            "deviceId",
            "d1",
            "adTrackingEnabled",
            "true",
            "odd"};
  }
  // The answers are set inside Start's callback, because the SDK reads the native properties while
  // it starts.
  void StartOn(const Engine::ValueList& properties) {
    Start([&] {
      Bridge::SetResponse(_layer + "AndroidNativeInfo.getNativeProperties", properties);
      Bridge::SetResponse(_layer + "KestrixEngineActivity.getCurrentNetworkType", "LTE");
      Engine::Device().Model = "Pixel 7, Pro";
      Engine::Device().OperatingSystem = "Android OS 13 / API-33 (X)";
    });
  }
  // Joins the state and the type, for example "wifi LTE", so that one comparison covers both.
  static std::string Network() {
    auto& device = Get<DeviceAttributesProvider>();
    return device.Get("Device:NetworkState").ToText() + " " + device.Get("Device:NetworkType").ToText();
  }
};

TEST_F(DeviceTest, DeviceDataHasTheFormatThatTheServicesExpect) {
  StartOn(Properties());
  // Brands are put in lower case and then encoded, with "+" for a space and the two UTF-8 bytes of
  // "é" as %c3%a9. In the model the comma and the space each become an underscore, hence two of
  // them in "pixel_7__pro". The model comes from the engine's device, not from the native "GX7".
  // Unreadable values fall back: the missing vendor id to "unknown" and the offset to 0.
  const std::pair<std::string, std::string> facts[] = {{NativeInfo::GetDeviceBrand(true), "google%2fllc+%c3%a9"},
                                                       {NativeInfo::GetDeviceModel(false, true), "pixel_7__pro"},
                                                       {NativeInfo::GetDeviceCarrier(), "acme mobile"},
                                                       {NativeInfo::GetIdForVendor(), "unknown"},
                                                       {NativeInfo::GetAppBuildNumber(), "77"},
                                                       {NativeInfo::GetOSVersion(), "13/api-33(x)"},
                                                       {NativeInfo::GetOSVersionShort(), "13"},
                                                       {NativeInfo::GetAdId(), "test-ad-id"},
                                                       {Engine::EnumName(NativeInfo::GetHalvorStore()), "Google"},
                                                       {std::to_string(NativeInfo::GetTimeZoneOffset()), "0"},
                                                       {Any(NativeInfo::IsRooted()).ToText(), "True"}};
  for (const auto& [fact, expected] : facts) EXPECT_EQ(fact, expected);
  // Each "OS" is removed along with the spaces, and the rest is put in lower case: "OS 14 OS"
  // gives "14". The version follows the device's current value, so no restart is needed. The first
  // pair names its type because the others take theirs from it.
  for (auto [system, version] : {std::pair("", ""), {"OS", ""}, {"Linux 6", "linux6"}, {"OS 14 OS", "14"}}) {
    Engine::Device().OperatingSystem = system;
    EXPECT_EQ(NativeInfo::GetOSVersion(), version) << system;
  }
}

TEST_F(DeviceTest, IncompleteOrRepeatedDeviceDataIsIgnored) {
  // 0 is the position of the carrier's pair and 8 that of the build number's. With either pair
  // gone the whole list is rejected: the locale is still in it, yet reads "unknown".
  for (size_t dropped : {0, 8}) {
    auto properties = Properties();
    properties.erase(properties.begin() + int(dropped), properties.begin() + int(dropped) + 2);
    StartOn(properties);
    EXPECT_EQ(NativeInfo::GetLocale() + NativeInfo::GetAppBuildNumber(), "unknown0");
  }
  auto twice = Properties();
  // Replaces the unpaired last name, so the list is now complete but has "locale" twice. Neither
  // en_US nor de_DE is used.
  twice.back() = "locale";
  twice.push_back("de_DE");
  StartOn(twice);
  EXPECT_EQ(NativeInfo::GetLocale(), "unknown");
}

TEST_F(DeviceTest, RulesCanReadDeviceDataIncludingTheCurrentNetwork) {
  StartOn(Properties());
  auto& device = Get<DeviceAttributesProvider>();
  EXPECT_EQ(device.Get("Device:OSName"), Any("android"));
  EXPECT_EQ(device.Get("Device:Platform"), Any("Android"));
  EXPECT_EQ(device.Get("Device:ProcessorCount"), Any(Engine::Device().ProcessorCount));
  // Names without the "Device:" prefix aren't found, even if the rest is right.
  EXPECT_TRUE(device.Get("OSName").IsNone());
  EXPECT_TRUE(device.Get("Device:Nothing").IsNone());
  // Paths and the command line are part of the engine's device data but must not reach the rules.
  for (const char* secret : {"DataFolder", "CacheFolder", "ShippedFolder", "CommandLine"}) {
    EXPECT_FALSE(device.GetAllAttributes().contains(std::string("Device:") + secret)) << secret;
  }
  EXPECT_EQ(Network(), "wifi LTE");

  Engine::Device().Reachability = Engine::Reachability::None;
  // The network is looked at in intervals, not in every frame: after 5 seconds the old state still
  // shows, and after 11 the new one.
  App->Frames(5, 1);
  EXPECT_EQ(Network(), "wifi LTE");
  Bridge::SetResponse(_layer + "KestrixEngineActivity.getCurrentNetworkType", "");
  App->Frames(6, 1);
  EXPECT_EQ(Network(), "none LTE");
  EXPECT_FALSE(Get<NetworkReachabilityProvider>().IsNetworkReachable());
}

TEST_F(DeviceTest, AFailingNetworkListenerIsStillCalledLater) {
  Start();
  int32_t changes = 0;
  Get<NetworkReachabilityProvider>().Reachability.Changed().Add([&](Engine::Reachability) {
    ++changes;
    throw Engine::Error("breaks");
  });
  for (auto now : {Engine::Reachability::None, Engine::Reachability::Carrier}) {
    Engine::Device().Reachability = now;
    // Eleven seconds are enough for one look at the network, so each of the two states is noticed
    // separately.
    App->Frames(11, 1);
  }
  EXPECT_EQ(changes, 2);
}

TEST_F(DeviceTest, EachNewAdvertisingIdIsReportedOnce) {
  std::string received;
  Start();
  auto& ids = Get<AdvertisingIdProvider>();
  ids.AdvertisingId.Changed().Add([&](const std::string& id) { received += id + ";"; });
  ids.OnAdvertisingIdFailure.Add([&](const std::string& error) { received += "!" + error + ";"; });
  // Answers as the device does, with an id, whether tracking is allowed, and an error text.
  auto sendId = [](const char* id, bool isTracking, const char* error) {
    Bridge::Raise(_layer + "EngineSupport$AdvertisingIdInfoCallback.onAdvertisingIdInfoResult",
                  {id, isTracking, error});
  };
  EXPECT_TRUE(CorePackage::CoreApi->GooglePlayAdTrackingEnabled());
  // The id is the known one, so no change is reported, but the tracking permission is still taken
  // over.
  sendId("test-ad-id", false, "");
  EXPECT_FALSE(CorePackage::CoreApi->GooglePlayAdTrackingEnabled());
  // With an error the id that comes along is not stored. That is why "other" still counts as new
  // in the next call.
  sendId("other", true, "no service");
  sendId("other", false, "");
  EXPECT_EQ(received, "!no service;other;");
  EXPECT_EQ(CorePackage::CoreApi->GooglePlayAdId(), "other");
}

TEST_F(DeviceTest, TheAppSetIdIsRequestedUntilItIsKnown) {
  const std::string request = _layer + "EngineSupport.getAppSetResult";
  // The device accepts the request but never sends an id.
  Start([&] { Bridge::SetResponse(request, {}); });
  App->Frames(10, 1);
  // Taken before the device can answer, so that the requests after this point can be counted
  // exactly.
  size_t requestCount = Bridge::Calls(request).size();
  EXPECT_GT(requestCount, 3u);
  EXPECT_EQ(Get<VendorIdProvider>().AppSetId.Get(), "");
  // From here on the device answers. Ten more seconds bring a single further request, because the
  // id it returns ends the repetition.
  Server.Connect();
  App->Frames(10, 1);
  EXPECT_EQ(Get<VendorIdProvider>().AppSetId.Get(), "test-app-set-id");
  EXPECT_EQ(Bridge::Calls(request).size(), requestCount + 1);
}

}  // namespace
}  // namespace Kestrix
