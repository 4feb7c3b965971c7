#include <filesystem>
#include <random>
#include <thread>

#include "engine/assets/Scenes.h"
#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/analytics/AnalyticsRemoteConfig.h"
#include "sdk/analytics/MessagePack.h"
#include "sdk/core/CorePackage.h"
#include "tests/support/FullDisk.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Analytics {
namespace {

using Page = LoopbackServer::Page;

// An event as it should arrive, with the user at that time; "" if unknown.
struct Expected {
  std::string UserId;
  Engine::ValueMap Parameters;
};

struct Dice {
  size_t Below(size_t count) { return size_t(Random() % count); }
  template <class T>
  const T& OneOf(const std::vector<T>& all) {
    return all[Below(all.size())];
  }
  std::mt19937 Random;
};

// Changes players, pauses, starts, settings, outages and full disks at random while several threads track events.
struct RandomEventsTest : StartedSdk {
  static Engine::Any Value(Dice& dice) {
    static const std::vector<Engine::Any> values = {Engine::Any(),
                                                    true,
                                                    1,
                                                    int64_t(1),
                                                    1.0f,
                                                    1.0,
                                                    "1",
                                                    uint64_t(UINT64_MAX),
                                                    INT64_MIN,
                                                    int8_t(-33),
                                                    std::numeric_limits<double>::quiet_NaN(),
                                                    "",
                                                    "\xFF\xFE",
                                                    std::string("a\0b", 3),
                                                    Engine::Bytes{0, 255},
                                                    EventPriority::High,
                                                    EventPriority(77),
                                                    Engine::DateTime::FromUnixSeconds(1.5),
                                                    std::string(300, 'x'),
                                                    std::string(20'000, 'y')};
    return dice.OneOf(values);
  }
  static Engine::Any Arrived(const Engine::Any& value) {
    if (value.Is<EventPriority>()) return value.ToText();
    if (value.Is<Engine::DateTime>()) return int64_t(1500);
    if (auto number = value.As<float>()) return double(*number);
    if (value.Is<uint64_t>()) return int64_t(-1);  // as read by the test's collector
    return value;
  }
  static std::string Packed(const Engine::ValueMap& parameters) {
    std::map<std::string, Engine::Bytes> sorted;
    for (const auto& [key, value] : parameters) MessagePack::Write(sorted[key], value);
    std::string text;
    for (const auto& [key, value] : sorted) text += key + "=" + std::string(value.begin(), value.end()) + "\n";
    return text;
  }

  void Track(Dice& dice, int32_t thread, const std::string& userId) {
    static const std::vector<std::string> keys = {"Shop.Item", "shop.item", "shop_item", "",
                                                  "\xC3\x84",  "\xFF",      "b",         "B"};
    const int32_t number = Numbers[size_t(thread)]++;
    Parameters parameters{{"thread", thread}, {"number", number}};
    Engine::ValueMap arrived{{"thread", thread}, {"number", number}};
    for (size_t i = dice.Below(5); i > 0; --i) {
      std::string key = dice.OneOf(keys);
      if (parameters.contains(key)) continue;
      parameters[key] = Value(dice);
    }
    for (const auto& [key, value] : parameters) arrived[Engine::ToLower(key)] = Arrived(value);
    if (dice.Below(20) == 0) parameters["time_override"] = Value(dice);
    if (dice.Below(20) == 0) {
      parameters["list"] = Engine::ValueList{1};
      EXPECT_THROW(AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("random", parameters), Engine::ArgumentError);
      return;
    }
    AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("random", parameters);
    std::lock_guard lock(Lock);
    Tracked[{thread, number}] = {userId, arrived};
  }

  Page Gate(const LoopbackServer::Request& request, const LoopbackServer::Responder& page) {
    std::lock_guard lock(Lock);
    if (IsReliable || !request.Target.starts_with("/collector/")) return page(request);
    static const std::vector<std::string> bodies = {
        "",        "<html>", "\xFF\xFF", "\x01", std::string("\0", 1), "\xDD\xFF\xFF\xFF\xFF", std::string(100, '\x91'),
        "\x81\x01"};
    if (Internet.Below(3) == 0) return page(request);
    if (Internet.Below(2) == 0) page(request);  // the collector has received the events, but its response is lost
    Page response{Internet.OneOf(bodies), Internet.OneOf<int32_t>({200, 200, 204, 302, 400, 401, 404, 413, 500, 503})};
    if (Internet.Below(4) == 0) response.Then = LoopbackServer::Fault::Closes;
    return response;
  }
  void SetReliable(bool isReliable) {
    std::lock_guard lock(Lock);
    IsReliable = isReliable;
  }

  void Begin() {
    Start([] { Engine::Preferences::Plain().SetInt("KX.Analytics.MaxBatchesStored", 1'000'000); });
  }
  void Resume() {
    Engine::Application::SetPause(true);
    Engine::Application::SetPause(false);
  }
  void TakeSettings() {
    static const std::vector<std::string> names = {"flush_time",
                                                   "register_retry_base_delay",
                                                   "register_retry_max_delay",
                                                   "register_retry_max_retries",
                                                   "send_events_retry_base_delay",
                                                   "send_events_retry_max_delay",
                                                   "send_events_retry_max_retries",
                                                   "watchdog_percent",
                                                   "filtering_events_to_track"};
    static const std::vector<Engine::Any> values = {0,     -1,         1,     INT32_MAX, INT64_MAX,
                                                    0.001, 1e30,       1e300, "1e39",    "-1",
                                                    "nan", "Infinity", "",    true,      Engine::ValueList()};
    Engine::ValueMap settings;
    for (const std::string& name : names) {
      if (Main.Below(2) == 0) settings[name] = Main.OneOf(values);
    }
    auto& config = Get<AnalyticsRemoteConfig>();
    config.ProcessRemoteConfig(Engine::ValueMap{{"analytics_config", settings}});
    config.StoreValues();
  }

  void Step() {
    const std::vector<std::function<void()>> steps = {
        [&] { CorePackage::CoreApi->SetProfileUserId(User = Main.OneOf<std::string>({"secret-Ann", "secret-Bob"})); },
        [&] { Engine::Application::SetPause(Main.Below(2) == 0); },
        [&] { Engine::Device().Reachability = Engine::Reachability(Main.Below(3)); },
        [&] { AnalyticsPackage::AnalyticsApi->Flush(Engine::Callback<void(bool)>()); },
        [&] { TakeSettings(); },
        [&] { Server.Folder.Write("device/data/damaged.batch", Main.OneOf<std::string>({"", "\x97", "\xC0", "?"})); },
        [&] {
          Engine::Scenes::Deliver("NotificationNativeBridge", "HandleNativePushToken",
                                  "secret-push" + std::to_string(Main.Below(3)));
        }};
    Main.OneOf(steps)();
    for (size_t i = Main.Below(40); i > 0; --i) Track(Main, 0, User);
    App->Frames(int32_t(Main.Below(5)), Main.OneOf<float>({0.02f, 1, 130}));
  }

  void Live() {
    std::vector<std::thread> threads;
    for (int32_t thread = 1; thread < 4; ++thread) {
      threads.emplace_back([this, thread, seed = Main.Random()] {
        Dice dice{std::mt19937(seed)};
        for (size_t i = dice.Below(200); i > 0; --i) Track(dice, thread, "");
      });
    }
    for (int32_t step = 0; step < 20; ++step) Step();
    for (std::thread& thread : threads) thread.join();
  }

  // Nothing is lost as long as the collector can be reached.
  void TrackWithFullDisk() {
    EXPECT_TRUE(App->FramesUntil([] { return !AnalyticsPackage::AnalyticsApi->GetDeviceToken().empty(); }));
    FullDisk full;
    for (int32_t i = 0; i < 10; ++i) {
      for (size_t count = Main.Below(40); count > 0; --count) Track(Main, 0, User);
      if (Main.Below(2) == 0) Resume();
      App->Frames(int32_t(Main.Below(5)));
    }
    AnalyticsPackage::AnalyticsApi->Flush(Engine::Callback<void(bool)>());
    App->Frames(20);
  }
  std::vector<Publisher::Event> NewEvents(size_t seen) const {
    std::vector<Publisher::Event> events = Server.Events("random");
    events.erase(events.begin(), events.begin() + ptrdiff_t(seen));
    return events;
  }
  void ExpectNoSecret(uint32_t round) {
    std::string log = LogText();
    for (const char* secret : {"secret", Publisher::DeviceToken, Publisher::ApiKey}) {
      EXPECT_EQ(log.find(secret), std::string::npos) << round << " " << log.substr(log.find(secret), 100);
    }
    App.reset();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Server.Folder.Path + "/device")) {
      if (!entry.is_regular_file()) continue;
      std::ifstream file(entry.path());  // the worker may just have deleted it
      std::string text(std::istreambuf_iterator<char>(file), {});
      for (const char* secret : {"secret-push", Publisher::DeviceToken}) {
        EXPECT_EQ(text.find(secret), std::string::npos) << round << " " << entry.path();
      }
    }
  }

  Dice Main, Internet;
  std::mutex Lock;  // protects `Internet`, `IsReliable` and `Tracked`
  bool IsReliable = true;
  std::map<std::pair<int32_t, int32_t>, Expected> Tracked;
  std::string User;
  std::array<int32_t, 4> Numbers{};
};

TEST_F(RandomEventsTest, EachEventArrivesOnceAndUnchanged) {
  Server.Through([this](const auto& request, const auto& page) { return Gate(request, page); });
  const uint32_t rounds = std::getenv("LONG_RUNS") ? 100 : 5;
  size_t seen = 0;
  for (uint32_t round = 0; round < rounds; ++round) {
    Main.Random.seed(round);
    Internet.Random.seed(round);
    for (int32_t life = 0; life < 3; ++life) {
      Begin();
      SetReliable(false);
      Live();
      ExpectNoSecret(round);
    }
    SetReliable(true);
    Begin();
    Get<AnalyticsRemoteConfig>().ClearCachedValues();
    Begin();
    Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
    TrackWithFullDisk();
    std::vector<Publisher::Event> arrived;
    for (int32_t i = 0; i < 10 && arrived.size() < Tracked.size(); ++i) {
      Resume();
      App->FramesUntil([&, frame = 0]() mutable {
        if (++frame % 100 == 0) arrived = NewEvents(seen);
        return arrived.size() >= Tracked.size();
      });
    }
    EXPECT_EQ(arrived.size(), Tracked.size()) << round;
    std::ranges::stable_sort(arrived, {}, [](const auto& event) { return std::tuple(event.Session, event.Sequence); });
    std::map<std::pair<std::string, int32_t>, int32_t> last;
    for (const Publisher::Event& event : arrived) {
      auto thread = int32_t(event.Parameters.at("thread").ToInt()),
           number = int32_t(event.Parameters.at("number").ToInt());
      auto tracked = Tracked.find({thread, number});
      if (tracked == Tracked.end()) {
        ADD_FAILURE() << round << ": twice, or never tracked: " << thread << " " << number;
        continue;
      }
      EXPECT_EQ(Packed(event.Parameters), Packed(tracked->second.Parameters)) << round;
      if (!tracked->second.UserId.empty()) {
        EXPECT_EQ(event.UserId, tracked->second.UserId) << round << " " << number;
      }
      auto [before, isFirst] = last.emplace(std::pair(event.Session, thread), number);
      EXPECT_TRUE(isFirst || before->second < number) << round << " " << thread;
      before->second = number;
      Tracked.erase(tracked);
    }
    for (const auto& [place, event] : Tracked)
      ADD_FAILURE() << round << ": lost " << place.first << " " << place.second;
    if (HasFailure()) break;
    seen += arrived.size();
  }
}

}  // namespace
}  // namespace Kestrix::Analytics
