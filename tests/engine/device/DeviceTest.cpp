#include "engine/device/Device.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "engine/device/Host.h"
#include "tests/support/TestFolder.h"

using namespace Engine;

struct DeviceTest : testing::Test {
  DeviceTest() {
    FrameClock::Start(true);
    Log::Clear();
  }
  ~DeviceTest() override { ApplicationPart::EndAll(); }
  static void Frame() {
    FrameClock::Advance(0.02f);
    FrameClock::RunPosted();
  }
};
struct BridgeTest : DeviceTest {};

TEST_F(DeviceTest, DeviceFactsAreAvailableByName) {
  Device().Battery = 0.5f;
  Any facts = Json::Parse(Json::Write(Device()));
  EXPECT_EQ(facts["Battery"].ToNumber(), 0.5);
  EXPECT_EQ(facts["Platform"].ToInt(), int64_t(Platform::Android));
  EXPECT_EQ(facts["SafeArea"].Count(), 4u);
}

TEST_F(DeviceTest, TheKindOfTheMachineIsDetected) {
  const TestFolder machine;
  const auto describe = [&] {
    DeviceFacts facts;
    DescribeHost(facts, machine.Path);
    return Format("{0} {1} {2} {3}", facts.Kind, facts.IsMobile, facts.Battery, facts.Model);
  };
  EXPECT_TRUE(describe().starts_with("Desktop False 1 ")) << describe();  // a machine without any information

  const auto supply = [&](const std::string& name, const std::string& type, const std::string& charge) {
    machine.Write("sys/class/power_supply/" + name + "/type", type + "\n");
    if (!charge.empty()) machine.Write("sys/class/power_supply/" + name + "/capacity", charge + "\n");
  };
  supply("AC", "Mains", "");
  supply("hidpp_battery_0", "Battery", "5");
  machine.Write("sys/class/power_supply/hidpp_battery_0/scope", "Device\n");
  machine.Write("sys/class/dmi/id/product_name", "Slate 3\n");
  machine.Write("sys/class/dmi/id/chassis_type", "10\n");
  EXPECT_EQ(describe(), "Desktop False 1 Slate 3");  // the battery of the mouse is ignored
  supply("CMB1", "Battery", "25");
  machine.Write("sys/class/dmi/id/chassis_type", "30\n");
  EXPECT_EQ(describe(), "Handheld True 0.25 Slate 3");
}

TEST_F(DeviceTest, OnlyWebAddressesAreOpened) {
  for (const char* url : {"file:///etc/passwd", "javascript:alert(1)", "market://x", "httpx://a", ""}) OpenAddress(url);
  EXPECT_TRUE(Bridge::Calls("App.OpenAddress").empty());
  EXPECT_EQ(Log::Lines().size(), 5u);
  OpenAddress("HTTPS://example.org/a");
  ASSERT_EQ(Bridge::Calls("App.OpenAddress").size(), 1u);
  EXPECT_EQ(Bridge::Calls("App.OpenAddress")[0].Arguments[0].ToText(), "HTTPS://example.org/a");
}

TEST_F(DeviceTest, AnEarlyLinkWaitsForItsListener) {
  std::vector<std::string> seen;
  OpenLink("game://a");
  OpenLink("game://b");
  Frame();
  Frame();
  LinkOpened().Add([&](const std::string& url) { seen.push_back(url); });
  EXPECT_TRUE(seen.empty());
  Frame();
  Frame();
  OpenLink("game://c");
  EXPECT_EQ(seen, (std::vector<std::string>{"game://a", "game://b", "game://c"}));
}

TEST_F(BridgeTest, ABridgeCallReturnsTheDefaultUntilAResponseIsSet) {
  EXPECT_EQ(Bridge::Call("Store.Buy", {"gems", 5}, true), Any(true));
  Bridge::SetResponse("Store.Buy", false);
  EXPECT_EQ(Bridge::Call("Store.Buy", {"gold"}, true), Any(false));
  Bridge::SetResponder("Store.Buy", [](const BridgeCall& call) -> Any { return call.Arguments.at(0); });
  EXPECT_EQ(Bridge::Call("Store.Buy", {"gold"}), Any("gold"));
  ASSERT_EQ(Bridge::Calls("Store.").size(), 3u);
  EXPECT_EQ(Bridge::Calls("Store.")[0].Arguments[1], Any(5));
  EXPECT_TRUE(Bridge::Calls("App.").empty());
}

TEST_F(BridgeTest, AsyncCallsCallBackOnceInALaterFrame) {
  std::vector<bool> responses;
  auto listen = [&](Any response) {
    EXPECT_TRUE(IsMainThread());
    responses.push_back(response.ToBool());
  };
  Bridge::CallAsync("SignIn", {}, listen, true);
  EXPECT_TRUE(responses.empty());
  Frame();
  EXPECT_EQ(responses, std::vector<bool>{true});
  Bridge::SetResponder("SignIn", [](const BridgeCall&) -> Any { throw Error("no network"); });
  std::thread([&] { Bridge::CallAsync("SignIn", {}, listen, false); }).join();
  EXPECT_EQ(responses.size(), 1u);
  Frame();
  Frame();
  EXPECT_EQ(responses, (std::vector<bool>{true, false}));
}

namespace {
struct AdListener : Object {
  std::vector<std::string> Seen;
  void onLoaded(const std::string& ad, int32_t count) { Seen.push_back(ad + std::to_string(count)); }
  void OnClosed() { Seen.push_back("closed"); }
  DESCRIBED(AdListener)
};
DESCRIBE(AdListener, Object, onLoaded, OnClosed);
}  // namespace

TEST_F(BridgeTest, TheBridgeCallsLivingListenersByName) {
  AdListener first;
  auto second = MakeOwned<AdListener>();
  Bridge::Listen("com.x.IAdListener", first);
  Bridge::Listen("com.x.IAdListener", first);
  Bridge::Listen("com.x.IAdListener", *second);
  Bridge::Raise("com.x.IAdListener.onLoaded", {"banner", "3"});
  EXPECT_EQ(second->Seen.size(), 1u);
  second.reset();
  Bridge::Raise("com.x.IAdListener.onClosed");
  EXPECT_EQ(first.Seen, (std::vector<std::string>{"banner3", "closed"}));
  EXPECT_TRUE(Log::Lines().empty());
  Bridge::Raise("com.x.IAdListener.onLoaded", {"one argument"});
  Bridge::Raise("com.x.IAdListener.unknown");
  Bridge::Raise("nodot");
  EXPECT_EQ(Log::Lines().size(), 3u);
}

TEST_F(BridgeTest, JavaObjectsCallTheBridgeByTheirNames) {
  Bridge::SetResponse("com.x.Y.count", 7);
  JavaObject made = JavaObject::New("com.x.Y", {"a"});
  EXPECT_EQ(made.Call<int32_t>("count"), 7);
  EXPECT_EQ(made.Call<std::string>("name", 1, true), "");
  EXPECT_FALSE(JavaObject::Activity().Get<JavaObject>("window").Call<bool>("isOpen"));
  EXPECT_EQ(Bridge::Calls().back().Name, "Activity.window.isOpen");
}
