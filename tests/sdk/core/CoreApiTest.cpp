/*
 * Plays the part of the device's native layer towards the core API: links, permissions, the
 * emulator check, messages to scene objects and the start itself. Calls come in on another thread
 * through CallFromDevice and take effect on the main thread in the next frame, so tests call
 * App->Frame() before they look at `Received`. Bridge responses and responders decide what the
 * device answers in the other direction.
 */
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
  static void CallFromDevice(const std::string& operation, const std::vector<Engine::Any>& arguments) {
    std::thread([&] { Bridge::Raise("com.kestrix.engine.ICoreAndroidMessage." + operation, arguments); }).join();
  }
  std::string Received;
};

TEST_F(CoreApiTest, LinksWaitForTheGameAndUnreadableOnesAreDropped) {
  for (const char* link : {"quib://store", "no link", "quib://home?tab=2"})
    CallFromDevice("handleNativeOpenUrl", {link});
  App->Frame();
  Api().OnDeepLinkRequested().Add([&](const std::string& link) {
    Received += link + ";";
    if (Received.size() < 20) throw Engine::Error("breaks");
  });
  // Subscribing alone releases nothing; the links wait until the game says that it is ready.
  EXPECT_EQ(Received, "");
  Api().SetReadyForDeepLinks();
  // A second call must not deliver the waiting links again.
  Api().SetReadyForDeepLinks();
  CallFromDevice("handleNativeOpenUrl", {"quib://war"});
  App->Frame();
  EXPECT_EQ(Received, "quib://store;quib://home?tab=2;quib://war;");
}

TEST_F(CoreApiTest, APermissionIsRequestedOnlyIfItIsMissing) {
  // Each callback writes the request's name, a sign for the outcome and the permission it was
  // given, so the text shows which request was answered and how.
  auto requestCamera = [this](const std::string& name) {
    auto makeCallback = [this, name](const std::string& result) {
      return [this, name, result](const std::string& permission) { Received += name + result + permission + ";"; };
    };
    Api().RequestPermission(DangerousAndroidPermission::CAMERA, makeCallback("+"), makeCallback("?"),
                            makeCallback("-"));
  };
  requestCamera("a");
  // Both requests go to the device, but the callbacks of "b" replace those of "a", so the answer
  // reaches "b" alone.
  requestCamera("b");
  CallFromDevice("onPermissionDeniedShowRationale", {"android.permission.CAMERA"});
  // Nobody waits for this permission, so the answer is dropped.
  CallFromDevice("onPermissionDenied", {"not requested"});
  App->Frame();
  EXPECT_EQ(std::exchange(Received, ""), "b?android.permission.CAMERA;");
  auto requests = Bridge::Calls("com.kestrix.engine.PermissionManager.requestPermission");
  ASSERT_EQ(requests.size(), 2u);
  EXPECT_EQ(requests[0].Arguments, std::vector<Engine::Any>{"android.permission.CAMERA"});
  // A permission already held is reported immediately, without a frame or a further request. The
  // callback then gets the short name CAMERA, not the device's full one.
  Bridge::SetResponse("com.kestrix.engine.PermissionManager.hasPermission", true);
  requestCamera("c");
  EXPECT_EQ(Received, "c+CAMERA;");
}

TEST_F(CoreApiTest, TheEmulatorCheckRunsOnlyOnce) {
  const std::string check = "com.kestrix.engine.EmulatorDetectorRunner.checkEmulatorInBackground";
  auto makeCallback = [this](const char* name) {
    return Engine::Callback<void(bool)>([this, name](bool is) { Received += name + std::string(is ? "+" : "-"); });
  };
  // A check that fails to start must not count as running, or the next call would be skipped.
  Bridge::SetResponder(check, [](const Engine::BridgeCall&) -> Engine::Any { throw Engine::Error("busy"); });
  AndroidEmulatorDetector detector;
  EXPECT_THROW(detector.CheckAndroidEmulator(), Engine::Error);
  Bridge::SetResponse(check, {});
  detector.CheckAndroidEmulator();
  const size_t checkCount = 3;  // two above, and one by the SDK at its start
  EXPECT_EQ(Bridge::Calls(check).size(), checkCount);
  // Kept in a variable because removal has to recognize the copy that the loop registers.
  auto removed = makeCallback("c");
  for (const auto& callback : {makeCallback("a"), makeCallback("b"), removed}) Api().CheckIsAndroidEmulator(callback);
  Api().RemoveCheckAndroidEmulatorCallback(removed);
  // Until the device has answered, the result is false.
  EXPECT_FALSE(Get<AndroidEmulatorDetector>().IsEmulator());
  CallFromDevice("onEmulatorCheckNative", {true});
  App->Frame();
  EXPECT_EQ(std::exchange(Received, ""), "a+b+");
  // The answer is known by now, so the registered callbacks are called again at once, with no new
  // check on the device. The empty callback is skipped.
  Api().CheckIsAndroidEmulator({});
  EXPECT_EQ(Received, "a+b+");
  EXPECT_EQ(Bridge::Calls(check).size(), checkCount);
}

struct Listener : Engine::Component {
  void Take(const std::string& text) { Taken += text; }
  // Static, so the test can read it without holding the component.
  static inline std::string Taken;
  DESCRIBED(Listener)
};
// Makes `Take` callable by its name in text, which the message from the device relies on.
DESCRIBE(Listener, Engine::Component, Take);

TEST_F(CoreApiTest, TheDeviceCallsObjectsByNameAndReportsLowMemory) {
  Engine::SceneObject::Create("Ear").Add<Listener>();
  Api().OnMemoryWarning().Add([this](int32_t level) { Received += std::to_string(level); });
  CallFromDevice("androidMessage", {"Ear", "Take", "word"});
  // No object has this name. The message is dropped without an entry in the log.
  CallFromDevice("androidMessage", {"Nobody", "Take", "lost"});
  CallFromDevice("androidTrimMessage", {15});
  App->Frame();
  EXPECT_EQ(std::exchange(Listener::Taken, ""), "word");
  EXPECT_EQ(LogText().find("Nobody"), std::string::npos);
  EXPECT_EQ(Received, "15");
}

TEST_F(CoreApiTest, TheStartIsReportedInOrderEvenIfTheDeviceFails) {
  // SetUp has already started an application. A new one is needed so that the failing responders
  // are in place before its start.
  App.reset();
  App.emplace(Server.Settings());
  auto breaks = [](const Engine::BridgeCall&) -> Engine::Any { throw Engine::Error("no such class"); };
  for (const char* call : {"EngineSupport.updateAdvertisingIdInfo", "EngineSupport.setKestrixPlatformReady",
                           "CoreMessageBridge.setInterfaceImplementation", "KestrixEngineActivity.setEngineReady"}) {
    Bridge::SetResponder(std::string("com.kestrix.engine.") + call, breaks);
  }
  App->Start();
  // Subscribing after the start is early enough, because the events are raised in the frames that
  // follow: completion in the first and the deferred setup in the second.
  Api().OnKestrixSDKInitComplete().Add([this] { Received += "complete;"; });
  Api().OnSetupDeferred().Add([this] { Received += "deferred;"; });
  App->Frame();
  EXPECT_EQ(Received, "complete;");
  App->Frame();
  EXPECT_EQ(Received, "complete;deferred;");
}

}  // namespace
}  // namespace Kestrix
