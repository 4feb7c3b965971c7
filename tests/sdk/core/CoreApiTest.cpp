#include "engine/device/Bridge.h"
#include "engine/scene/Component.h"
#include "sdk/core/AndroidEmulatorDetector.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/KestrixPlatform.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix {
namespace {

using Engine::Bridge;

struct CoreApiTest : StartedSdk {
  void SetUp() override { Start(); }
  static ICoreApi& Api() { return *CorePackage::CoreApi; }
  // Calls a function like the device's native layer, on another thread.
  static void Say(const std::string& operation, const std::vector<Engine::Any>& arguments) {
    std::thread([&] { Bridge::Raise("com.kestrix.engine.ICoreAndroidMessage." + operation, arguments); }).join();
  }
  std::string Received;
};

TEST_F(CoreApiTest, LinksWaitForTheGameAndUnreadableOnesAreDropped) {
  for (const char* link : {"quib://store", "no link", "quib://home?tab=2"}) Say("handleNativeOpenUrl", {link});
  App->Frame();
  Api().OnDeepLinkRequested().Add([&](const std::string& link) {
    Received += link + ";";
    if (Received.size() < 20) throw Engine::Error("breaks");
  });
  EXPECT_EQ(Received, "");
  Api().SetReadyForDeepLinks();
  Api().SetReadyForDeepLinks();
  Say("handleNativeOpenUrl", {"quib://war"});
  App->Frame();
  EXPECT_EQ(Received, "quib://store;quib://home?tab=2;quib://war;");
}

TEST_F(CoreApiTest, APermissionIsRequestedOnlyIfItIsMissing) {
  auto sendRequest = [this](const std::string& name) {
    auto hear = [this, name](const std::string& response) {
      return [this, name, response](const std::string& permission) { Received += name + response + permission + ";"; };
    };
    Api().RequestPermission(DangerousAndroidPermission::CAMERA, hear("+"), hear("?"), hear("-"));
  };
  sendRequest("a");
  sendRequest("b");
  Say("onPermissionDeniedShowRationale", {"android.permission.CAMERA"});
  Say("onPermissionDenied", {"nobody has asked"});
  App->Frame();
  EXPECT_EQ(std::exchange(Received, ""), "b?android.permission.CAMERA;");
  auto paths = Bridge::Calls("com.kestrix.engine.PermissionManager.requestPermission");
  ASSERT_EQ(paths.size(), 2u);
  EXPECT_EQ(paths[0].Arguments, std::vector<Engine::Any>{"android.permission.CAMERA"});
  Bridge::SetResponse("com.kestrix.engine.PermissionManager.hasPermission", true);
  sendRequest("c");
  EXPECT_EQ(Received, "c+CAMERA;");
}

TEST_F(CoreApiTest, TheEmulatorCheckRunsOnlyOnce) {
  const std::string request = "com.kestrix.engine.EmulatorDetectorRunner.checkEmulatorInBackground";
  auto hear = [this](const char* name) {
    return Engine::Callback<void(bool)>([this, name](bool is) { Received += name + std::string(is ? "+" : "-"); });
  };
  Bridge::SetResponder(request, [](const Engine::BridgeCall&) -> Engine::Any { throw Engine::Error("busy"); });
  AndroidEmulatorDetector unasked;
  EXPECT_THROW(unasked.CheckAndroidEmulator(), Engine::Error);
  Bridge::SetResponse(request, {});
  unasked.CheckAndroidEmulator();
  const size_t requestCount = 3;  // requests made by the SDK at its start
  EXPECT_EQ(Bridge::Calls(request).size(), requestCount);
  auto gone = hear("c");
  for (const auto& callback : {hear("a"), hear("b"), gone}) Api().CheckIsAndroidEmulator(callback);
  Api().RemoveCheckAndroidEmulatorCallback(gone);
  EXPECT_FALSE(Get<AndroidEmulatorDetector>().IsEmulator());
  Say("onEmulatorCheckNative", {true});
  App->Frame();
  EXPECT_EQ(std::exchange(Received, ""), "a+b+");
  Api().CheckIsAndroidEmulator({});
  EXPECT_EQ(Received, "a+b+");
  EXPECT_EQ(Bridge::Calls(request).size(), requestCount);
}

struct Listener : Engine::Component {
  void Take(const std::string& text) { Taken += text; }
  static inline std::string Taken;
  DESCRIBED(Listener)
};
DESCRIBE(Listener, Engine::Component, Take);

TEST_F(CoreApiTest, TheDeviceCallsObjectsByNameAndReportsLowMemory) {
  Engine::SceneObject::Create("Ear").Add<Listener>();
  Api().OnMemoryWarning().Add([this](int32_t level) { Received += std::to_string(level); });
  Say("androidMessage", {"Ear", "Take", "word"});
  Say("androidMessage", {"Nobody", "Take", "lost"});
  Say("androidTrimMessage", {15});
  App->Frame();
  EXPECT_EQ(std::exchange(Listener::Taken, ""), "word");
  EXPECT_EQ(LogText().find("Nobody"), std::string::npos);
  EXPECT_EQ(Received, "15");
}

TEST_F(CoreApiTest, TheStartIsReportedInOrderEvenIfTheDeviceFails) {
  App.reset();
  App.emplace(Server.Settings());
  auto breaks = [](const Engine::BridgeCall&) -> Engine::Any { throw Engine::Error("no such class"); };
  for (const char* call : {"EngineSupport.updateAdvertisingIdInfo", "EngineSupport.setKestrixPlatformReady",
                           "CoreMessageBridge.setInterfaceImplementation", "KestrixEngineActivity.setEngineReady"}) {
    Bridge::SetResponder(std::string("com.kestrix.engine.") + call, breaks);
  }
  App->Start();
  Api().OnKestrixSDKInitComplete().Add([this] { Received += "complete;"; });
  Api().OnSetupDeferred().Add([this] { Received += "deferred;"; });
  App->Frame();
  EXPECT_EQ(Received, "complete;");
  App->Frame();
  EXPECT_EQ(Received, "complete;deferred;");
}

}  // namespace
}  // namespace Kestrix
