// Kills the game at different moments: all events stored in files must still arrive.
#include <unordered_set>

#include "engine/net/WebRequest.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/analytics/EventBatch.h"
#include "sdk/core/MountPoint.h"
#include "tests/support/KilledGame.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Analytics {
namespace {

void Play(const std::string& folder, const std::string& host) {
  AddSdk();
  Engine::Application app({.Assets = folder + "/Assets", .Data = folder + "/device"});
  for (const char* service : {"register", "events"}) {
    Engine::WebRequest::Route("https://test-key." + std::string(service) + ".publisher.test", host + "/collector");
  }
  app.Start();
  for (int32_t number = 0;; ++number) {
    AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("killed", {{"number", number}});
    app.Frame();
    usleep(100);
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new Quib::KilledGame(&Play));

struct KilledAnalyticsTest : StartedSdk {
  std::vector<std::string> Batches() const {
    std::vector<std::string> files = Files.GetFiles("", "*.batch");
    std::ranges::copy(Files.GetFiles("", "*.batchPartial"), std::back_inserter(files));
    return files;
  }
  std::vector<std::string> StoredEvents() const {
    std::vector<std::string> ids;
    for (const std::string& file : Batches()) {
      for (const Event& event : EventBatch::Deserialize(Files.ReadAllBytes(file)).Events) ids.push_back(event.Id);
    }
    return ids;
  }
  std::unordered_set<std::string> Arrived() const {
    std::unordered_set<std::string> ids;
    for (const Publisher::Event& event : Server.Events()) EXPECT_TRUE(ids.insert(event.Id).second) << event.Name;
    return ids;
  }
  MountPoint Files{Server.Folder.Path + "/device/data"};
};

TEST_F(KilledAnalyticsTest, StoredEventsArriveAfterTheGameIsKilled) {
  std::unordered_set<std::string> stored;
  // More rounds if the game is slow.
  for (int32_t kill = 0; kill < 20 || (stored.size() <= 100 && kill < 200); ++kill) {
    Server.SetCollectorResponse(kill % 3 == 1 ? 503 : 200);
    Quib::KilledGame::PlayAndKill(Server.Folder.Path, Server, useconds_t(5'000 * kill));
    for (const std::string& id : StoredEvents()) stored.insert(id);
  }
  EXPECT_GT(stored.size(), 100u);
  Server.SetCollectorResponse(200);
  Start();
  App->FramesUntil([&] { return Batches().empty(); });
  const auto arrived = Arrived();
  for (const std::string& id : stored) EXPECT_TRUE(arrived.contains(id)) << id;
}

}  // namespace
}  // namespace Kestrix::Analytics
