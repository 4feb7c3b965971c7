/*
 * Drives the SDK through long random sequences of restarts, setting changes, native messages and
 * broken replies, then checks that it still recovers. One generator, seeded with the number of the
 * round, makes the choices; helpers turn its numbers into values, documents, pages and damaged
 * files, and Step picks one action and runs a few frames. After 40 steps the server gets fixed,
 * valid answers and the game starts once more. The SDK must then reach exactly the published
 * state, and the word "secret" must not have reached the log.
 */
#include <random>

#include "engine/assets/Scenes.h"
#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "sdk/assets/AssetsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Providers.h"
#include "sdk/notification/NotificationPackage.h"
#include "sdk/remoteconfig/ConfigType.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix {
namespace {

using Page = LoopbackServer::Page;

// Restarts the game and changes players, pauses and networks at random, while the publisher's services return anything.
struct RandomLifeTest : StartedSdk {
  // Returns 0 to count - 1. The count must not be 0, as it is the divisor; callers with a possibly
  // empty range pass size + 1.
  size_t Below(size_t count) { return size_t(Random() % count); }
  // The result refers into the given vector. When that is a temporary list, the element has to be
  // copied or used within the same expression, as the callers here do.
  template <class T>
  const T& OneOf(const std::vector<T>& all) {
    return all[Below(all.size())];
  }

  Engine::Any Value(size_t depth = 0) {
    const std::vector<Engine::Any> plain = {
        Engine::Any(), true,  0,      -1,     int64_t(INT64_MAX), 1e300, 0.5,  "",
        "true",        "1e9", "[{}]", "\xFF", "2026-01-31",       1,     -1e9, std::string(3000, 'x')};
    // Two of three draws end in a plain value. Containers can start at depths 0, 1 and 2, and
    // depth 3 is plain in any case, so the recursion is bounded.
    if (depth > 2 || Below(3) > 0) return OneOf(plain);
    if (Below(2) == 0) return Engine::ValueList{Value(depth + 1), Value(depth + 1)};
    return Engine::ValueMap{{"enabled", Value(depth + 1)}, {"value", Value(depth + 1)}};
  }
  Page RandomPage(std::string body) {
    Page page{std::move(body)};
    // Cuts the body to a length from 0 to its full size, so it may end in the middle of a JSON
    // token.
    if (Below(4) == 0) page.Body = page.Body.substr(0, Below(page.Body.size() + 1));
    if (Below(4) == 0) page.Status = OneOf<int32_t>({204, 302, 404, 500, 503});
    if (Below(4) == 0)
      page.Then = OneOf<LoopbackServer::Fault>({LoopbackServer::Fault::Closes, LoopbackServer::Fault::Stalls});
    // Drawn after the cut, so that it can't exceed the size of the final body.
    page.Sent = Below(page.Body.size() + 1);
    return page;
  }
  std::string Configuration() {
    Engine::ValueMap document;
    for (const char* path :
         {"general/config_freshness", "analytics_config/flush_time", "heartbeat/interval", "heartbeat/enabled",
          "analytics_config/max_batches_stored", "performance_reporting/fps_reporting_interval",
          "assets/download_retry_max_delay", "attribution_config/client_event_forwarder_enabled",
          "attribution_config/dynamic_config_cache_minutes"}) {
      std::string section = std::string(path).substr(0, std::string_view(path).find('/'));
      Engine::Any& members = document[section];
      // One section in eight starts as a random value instead of a map. If that value is none, the
      // next path of the same section draws again.
      if (members.IsNone()) members = Below(8) == 0 ? Value() : Engine::ValueMap();
      // A section that became a number, text or list has no map to fill and stays as it is. The
      // key is the rest of the path after the slash: "heartbeat/interval" gives "interval" in
      // section "heartbeat".
      if (auto* map = members.As<Engine::ValueMap>()) (*map)[path + section.size() + 1] = Value();
    }
    return Engine::Json::Write(document);
  }
  std::string Properties() {
    Engine::ValueList properties;
    // The number of entries, 0 to 3, is drawn once, in the initializer. Counting up against
    // Below(4) would draw a new limit on each pass.
    for (size_t i = Below(4); i > 0; --i) {
      properties.push_back(Below(6) == 0 ? Value()
                                         : Engine::ValueMap{{"key", "k"},
                                                            {"configType", OneOf<std::string>({"Life", "Other"})},
                                                            {"value", Below(2) == 0 ? Value() : "{\"enabled\": true}"},
                                                            {"tags", Below(2) == 0 ? Value() : Engine::ValueList()},
                                                            {"version", Below(2) == 0 ? Value() : 1}});
    }
    return Engine::Json::Write(properties);
  }

  // Damages a file like a failing disk.
  void DamageAFile() {
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Server.Folder.Path + "/device")) {
      if (entry.is_regular_file()) files.push_back(entry.path());
    }
    if (files.empty()) return;
    // A directory is iterated in no specified order. Sorting makes the same random number select
    // the same file again.
    std::ranges::sort(files);
    const std::string& file = OneOf(files);
    std::string content = Engine::Files::ReadText(file);
    // The position may be the very end, which appends. A length that reaches past the end is
    // clamped by replace: for "abcd", position 1 and length 4 keep only the "a" before the
    // inserted text.
    size_t at = Below(content.size() + 1);
    content.replace(at, Below(content.size() + 1),
                    OneOf<std::string>({"", "{", "null", "\xFF", std::string(500, '\0')}));
    Engine::Files::Write(file, content);
  }
  void Begin(float stallSeconds = 0.05f) {
    // The running application has to be gone before a file is damaged, or it could still write to
    // the file.
    App.reset();
    if (Below(3) == 0) DamageAFile();
    Start([this, stallSeconds] {
      PublisherConfig::GetConfig().StallSeconds = stallSeconds;
      if (Below(4) == 0) Engine::Device().Reachability = Engine::Reachability::None;
    });
    // Registers "Life" anew after each start, with a number from -1 to 7. The cast comes before
    // the subtraction, which would wrap around in size_t.
    RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi->RegisterConfigType("Life", int32_t(Below(9)) - 1);
  }
  void Step() {
    // The list is built on each call, but only the chosen function runs. The step that moves the
    // clock adds between -30000 and 69999 seconds, so time can also run backwards.
    const std::vector<std::function<void()>> steps = {
        [&] { Begin(); },
        [&] {
          CorePackage::CoreApi->SetProfileUserId(OneOf<std::string>({"", "secret-Ann", "secret-Bob", "secret/{0}"}));
        },
        [&] { Engine::Application::SetPause(Below(2) == 0); },
        [&] { Engine::Application::SetFocus(Below(2) == 0); },
        [&] { Engine::Device().Reachability = Engine::Reachability(Below(3)); },
        [&] { Server.Serve("/config/", RandomPage(Configuration())); },
        [&] { Server.Serve("/resolver/", RandomPage(Properties())); },
        [&] { Server.Serve("/consent/", RandomPage(OneOf<std::string>({"true", "false", "{}", "[", "TRUE"}))); },
        [&] { Server.SetCollectorResponse(OneOf<int32_t>({200, 200, 404, 503})); },
        [&] { Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(double(Below(100'000)) - 30'000)); },
        [&] { CorePackage::ConsentApi->SetDataSharingGranted(Below(2) == 0); },
        [&] { CorePackage::DeepLinkBroadcaster->NotifyDeeplink(Value().ToText()); },
        [&] { CorePackage::CoreApi->SetReadyForDeepLinks(); },
        [&] { Notification::NotificationPackage::NotificationApi->SetReadyForNotificationCallbacks(); },
        [&] {
          const std::vector<std::string> messages = {"PushToken",
                                                     "PushTokenError",
                                                     "NotificationStatus",
                                                     "LocalNotificationReceived",
                                                     "RemoteNotificationReceived",
                                                     "RemoteNotificationOpen"};
          Engine::Any payload = Engine::ValueMap{{"notification_type", "remote"},
                                                 {"message_id", Value()},
                                                 {"metadata", Value()},
                                                 {"campaign_id", Value()}};
          // One message in three is no payload object at all but the text of any random value.
          std::string text = Below(3) == 0 ? Value().ToText() : Engine::Json::Write(payload);
          Engine::Scenes::Deliver("NotificationNativeBridge", "HandleNative" + OneOf(messages), text);
        },
        [&] {
          Server.Serve("/files/", RandomPage("\x89PNG"));
          Assets::AssetsPackage::AssetsApi->ImportSprite("https://config.publisher.test/a/" + std::to_string(Below(9)),
                                                         {});
        },
        [&] { RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi->Fetch(); },
        [&] {
          // Stands in for the reply of the Java callback, with random text and flags as its
          // arguments.
          Engine::Bridge::Raise("com.kestrix.engine.EngineSupport$AdvertisingIdInfoCallback.onAdvertisingIdInfoResult",
                                {Value().ToText(), Below(2) == 0, Below(2) == 0 ? "" : "no id"});
        }};
    OneOf(steps)();
    // The action may have been Begin, which replaces App, so App is only read afterwards. With 0
    // frames, the next action follows at once.
    App->Frames(int32_t(Below(4)), OneOf<float>({0.02f, 1, 400}));
  }

  std::mt19937 Random;
};

TEST_F(RandomLifeTest, TheSdkFollowsThePublisherAfterRandomEvents) {
  for (uint32_t round = 0; round < 25; ++round) {
    // Makes the choices of a round repeatable. The server and its folder are shared by the rounds,
    // though, so a later round also depends on the ones before it.
    Random.seed(round);
    Begin();
    for (int32_t step = 0; step < 40; ++step) Step();
    // The non-empty user ids of Step contain "secret", so finding that word means that an id was
    // logged.
    EXPECT_EQ(LogText().find("secret"), std::string::npos) << round;

    Server.SetConfiguration(R"({"analytics_config": {"flush_time": 77}, "general": {"config_freshness": 5}})");
    Server.SetConfigProperties(R"([{"key": "k", "value": "at last", "configType": "Life"}])");
    // Consent alternates: even rounds expect a refusal, odd rounds a grant. An answer left over
    // from the round before would therefore be noticed.
    Server.SetDataSharingConsent(round % 2 ? "true" : "false");
    Server.SetCollectorResponse(200);
    Get<IBrisomiPlayerPrefs>().DeleteKey("KX.Config.LastDownload");
    Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(1e7));  // later than all expiry times
    Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
    Begin(30);
    // Begin switches the network off in one start of four, so it has to be switched on again here.
    Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
    CorePackage::CoreApi->SetProfileUserId("secret-Cid" + std::to_string(round));
    auto life = [] {
      auto type = RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi->GetConfigType("Life");
      const auto* property = type.GetConfigProperty("k");
      return property ? property->value : "";
    };
    EXPECT_TRUE(App->FramesUntil([&] {
      // The predicate requests a fetch each time it is checked, so a single failed fetch doesn't
      // decide the round. The values, the consent and the stored flush time of 77 must all be
      // right at the same moment.
      RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi->Fetch();
      return life() == "at last" && CorePackage::ConsentApi->IsGranted(PlayerConsentData::DataSharing) == (round % 2) &&
             Get<IBrisomiPlayerPrefs>().GetInt("KX.Analytics.FlushTime") == 77;
    })) << round
        << life() << Get<IBrisomiPlayerPrefs>().GetInt("KX.Analytics.FlushTime");
    EXPECT_EQ(LogText().find("secret"), std::string::npos) << round;
  }
}

}  // namespace
}  // namespace Kestrix
