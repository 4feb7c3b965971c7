/*
 * Runs the native plugin wrapper against the engine's bridge, which records calls and lets a test
 * answer them or raise events as the device would. Calls going out are checked by name, order and
 * arguments. Events coming in are raised on another thread and must reach the listeners on the
 * main thread, during the next frame.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/Application.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "source/Common/Native/Unused/MorventNative.h"

using namespace Quib;

struct MorventNativeTest : testing::Test {
  Engine::Application App{{}};
  // Gives the arguments of the latest call. If there was none, the result is empty, so a
  // comparison fails instead of reading past the list.
  static std::vector<Engine::Any> ArgumentsOf(const std::string& call) {
    auto calls = Engine::Bridge::Calls("com.morvent.engine." + call);
    return calls.empty() ? std::vector<Engine::Any>() : calls.back().Arguments;
  }
  void SetUp() override { App.Start(); }
};

TEST_F(MorventNativeTest, ANotificationReplacesThePreviousOne) {
  MorventNative::ScheduleNotification(7, 5'000'000'000, "Energy", "All full", "quib://home");
  std::string order;
  for (const auto& call : Engine::Bridge::Calls("com.morvent.engine.notification.NotificationFacade.")) {
    order += call.Name.substr(call.Name.rfind('.') + 1) + " ";
  }
  // The cancel call comes first and uses the same id 7, so an earlier notification with that id is
  // gone before the new one is scheduled. Each call is made on a new facade object.
  EXPECT_EQ(order, "new cancelNotification new scheduleNotification ");
  EXPECT_EQ(ArgumentsOf("notification.NotificationFacade.cancelNotification"), std::vector<Engine::Any>{7});
  // The delay doesn't fit into 32 bits and must arrive as a 64-bit number. The message is passed
  // twice in a row.
  std::vector<Engine::Any> expected{7,          int64_t(5'000'000'000), "Energy", "All full", "All full",   1, 1, 1,
                                    "app_icon", "notification_icon",    0,        1,          "quib://home"};
  EXPECT_EQ(ArgumentsOf("notification.NotificationFacade.scheduleNotification"), expected);

  auto texts = MorventNotificationConfig{.Id = 7, .EnableSound = true, .ExecuteMode = 1}.ToDictionary();
  EXPECT_EQ(texts.size(), 13u);
  // The entries keep the order of the fields; sorted by name, EnableLights would come before Id.
  // Fields that were not set are present too.
  EXPECT_EQ(texts.begin()->first, "Id");
  EXPECT_EQ(texts.at("EnableSound"), "True");
  EXPECT_EQ(texts.at("EnableLights"), "False");
  EXPECT_EQ(texts.at("ExecuteMode"), "1");
}

TEST_F(MorventNativeTest, AFailingPluginIsLogged) {
  EXPECT_TRUE(MorventNative::HasFreeSpace());
  Engine::Bridge::SetResponder("com.morvent.engine.MorventDiskUtils.freeDiskSpaceInBytes",
                               [](const Engine::BridgeCall&) -> Engine::Any { throw Engine::Error("no disk"); });
  // An exception from the plugin must not get through to the caller: it becomes false and a line
  // in the log.
  EXPECT_FALSE(MorventNative::HasFreeSpace());
  EXPECT_EQ(Engine::Log::Lines().back().Text, "[MorventPlugin] MorventNativeAndroid: no disk");
}

// Registers itself when built and removes itself inside the callback, so the wrapper has to cope
// with a list of listeners that changes while it is being called.
struct TokenListener : BaseMorventNative {
  explicit TokenListener(std::string& received, std::string name) : _received(received), _name(std::move(name)) {
    MorventNative::AddListener(this);
  }
  void OnDeviceTokenRequestComplete(const std::string& token) override {
    EXPECT_TRUE(Engine::IsMainThread());
    _received += _name + ":" + token + " ";
    MorventNative::RemoveListener(this);
  }
  std::string& _received;
  std::string _name;
};

TEST_F(MorventNativeTest, ListenersRunOnTheMainThreadNewestFirst) {
  std::string received;
  TokenListener first(received, "first"), second(received, "second");
  MorventNative::RequestDeviceToken();
  std::thread([] {
    Engine::Bridge::Raise("com.morvent.engine.INativeListener.OnDeviceTokenRequestComplete", {"t1"});
    // Both listeners are gone after t1, so t2 adds nothing to the result.
    Engine::Bridge::Raise("com.morvent.engine.INativeListener.onDeviceTokenRequestComplete", {"t2"});
  }).join();
  // The other thread has finished, yet nothing was delivered: the events wait for a frame of the
  // application.
  EXPECT_EQ(received, "");
  App.Frame();
  EXPECT_EQ(received, "second:t1 first:t1 ");
}
