#include "source/Game/Account/DeviceService.h"

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "tests/support/StartedSdk.h"

namespace Quib {
namespace {

using Fault = LoopbackServer::Fault;

struct DeviceServiceTest : Kestrix::StartedSdk {
  // Returns the analytics token that a login has after that time, or "waits" if it would still wait.
  std::string TokenWithin(double seconds) {
    Start(
        [] { Engine::Bridge::SetResponse("Device.AdvertisingIdentifier", Engine::ValueMap{{"AdvertisingId", "ad"}}); });
    DeviceService device;
    const double end = Engine::Time::UnscaledNow() + seconds;
    App->FramesUntil([&] { return device.Initialized() || Engine::Time::UnscaledNow() >= end; });
    return device.Initialized() ? "token: " + device.DeviceInfo()->HalvorToken : "waits";
  }
};

TEST_F(DeviceServiceTest, AFailedCollectorDoesNotDelayTheLogin) {
  Server.SetCollectorResponse(503);
  EXPECT_EQ(TokenWithin(1), "token: ");
  Server.SetCollectorResponse(200);
  EXPECT_EQ(TokenWithin(5), std::string("token: ") + Publisher::DeviceToken);
}

TEST_F(DeviceServiceTest, AMissingCollectorDoesNotDelayTheLogin) {
  Server.Folder.Write("Assets/BuiltIn/Kestrix/PublisherConfig.asset", R"({"type": "PublisherConfig"})");
  EXPECT_EQ(TokenWithin(1), "token: ");
}

}  // namespace
}  // namespace Quib
