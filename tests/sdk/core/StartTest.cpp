/*
 * Starts the whole SDK twice in a row and compares what the second start finds with what the first
 * one left behind. With a publisher, the user id and device token must return and the locale must
 * not; without one, the SDK must get through pauses and frames. In both tests, a single line in
 * the log is a failure.
 */
#include <gtest/gtest.h>

#include "engine/files/Preferences.h"
#include "sdk/Sdk.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/FeatureFlag.h"
#include "sdk/core/Packages.h"
#include "sdk/core/Providers.h"
#include "tests/support/Publisher.h"

namespace Kestrix {
namespace {

template <class T>
T& Get() {
  return KestrixServiceFactory::GetService<T>();
}

TEST(StartTest, TheSdkRemembersOnlyWhatTheNextStartNeeds) {
  AddSdk();
  Publisher publisher;
  // Declared before the application, because the listener and the background work refer to it.
  std::string received;
  {
    Engine::Application app(publisher.Settings());
    app.Start();
    Get<UserIdProvider>().UserId.Set("Ann");
    Get<DeviceTokenProvider>().DeviceTokenChanged("secret");
    Get<DeviceTokenProvider>().DeviceTokenChanged("");
    Get<GameLocaleProvider>().GameLocale.Changed().Add([&](const std::string& locale) { received += locale; });
    // Four notations are reported, but the listener may be called only once, with "en_US".
    for (const char* locale : {"en-US", "en_US", "eng_US", " en_US"}) {
      Get<GameLocaleProvider>().GameLocaleChanged(locale);
    }
    Get<FeatureFlag>().ShouldEnableFeature("X", 50);
    // No frame is run after this. The work must nevertheless be done by the time the application
    // is destroyed at the end of the block.
    Get<BackgroundWork>().ScheduleBackgroundWork([&] { received += ";worked"; });
  }
  EXPECT_EQ(received, "en_US;worked");
  Engine::Application app(publisher.Settings());
  app.Start();
  EXPECT_EQ(Get<UserIdProvider>().UserId.Get(), "Ann");
  EXPECT_EQ(Get<DeviceTokenProvider>().DeviceToken.Get(), "secret");
  // The token survives the restart, but must not be found in the plain preferences.
  EXPECT_FALSE(Engine::Preferences::Plain().Has("Kestrix.Analytics.DeviceToken"));
  EXPECT_EQ(Get<GameLocaleProvider>().GameLocale.Get(), "");
  EXPECT_TRUE(Packages::GetPackages().starts_with(R"({"core":"6.4.0",)"));
  for (const Engine::LogLine& line : Engine::Log::Lines()) ADD_FAILURE() << line.Text;
}

// There is no asset with a publisher, no network, and a device that doesn't respond.
TEST(StartTest, WithoutAPublisherTheSdkIsSilent) {
  AddSdk();
  // The second pass starts with whatever the first one stored.
  for (int32_t start = 0; start < 2; ++start) {
    Engine::Application app;
    app.Start();
    CorePackage::CoreApi->SetProfileUserId("Ann");
    Get<DeviceTokenProvider>().DeviceTokenChanged("token");
    for (bool isPaused : {true, false}) {
      Engine::Application::SetPause(isPaused);
      app.Frames(100, 1);
    }
    for (const Engine::LogLine& line : Engine::Log::Lines()) ADD_FAILURE() << line.Text;
  }
}

}  // namespace
}  // namespace Kestrix
