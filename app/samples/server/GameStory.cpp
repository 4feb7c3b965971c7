#include "app/samples/server/GameStory.h"

#include <ostream>
#include <set>

#include "app/samples/game/BattleTale.h"
#include "app/samples/game/GameBundles.h"
#include "app/samples/game/Hands.h"
#include "app/samples/server/Raids.h"
#include "app/samples/server/SampleServer.h"
#include "app/samples/server/Wars.h"
#include "engine/Application.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/Sdk.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

namespace Quib::Samples {
namespace {

class Player : Hands {
 public:
  explicit Player(std::ostream& out) : _out(out) {}

  void Look() {
    for (const Engine::Label* label : Kestrix::Pandrel::TargetFinder::Labels()) {
      if (_read.insert(label->Text).second) _out << "  " << label->Text << "\n";
    }
  }
  // The one thing that a willing player does on the way.
  void Act() {
    for (const char* wanted : {"Agree", "Accept", "Retry"}) {
      if (!Reads(wanted)) continue;
      _out << "> " << wanted << "\n";
      Touch(wanted);
      return;
    }
  }

 private:
  std::ostream& _out;
  std::set<std::string> _read;
};

// The login waits for the platform's sign-in and for the collector of events, ten and five seconds; neither is here.
void KnowDevice() {
  Engine::Bridge::Answer("PlayGames.IsAuthenticated", true);
  Engine::Bridge::Answer("PlayGames.UserId", "somebody");
  Engine::Bridge::Answer("PlayGames.RequestServerSideAccess", "somebody's code");
  Kestrix::Analytics::AnalyticsPackage::AnalyticsApi->ForceDeviceToken("a device of the sample");
}

}  // namespace

void TellGame(std::ostream& out, const std::string& dataFolder, const std::string& mode) {
  SampleServer server;
  if (mode == "revenge") StealCrate(*server.Player(), server.Time());
  if (mode == "war") {
    auto world = server.World();
    BeginWarWithFoxes(*world.operator->(), server.Channel, server.Time(), world->Players.begin()->second);
  }
  Morvent::AddFramework();
  Kestrix::AddSdk();
  const bool isSeen = Engine::HasDisplay();
  Engine::Application app({.Data = dataFolder, .FirstScene = SceneConstants::SCENE_BOOTSTRAP, .IsHeadless = !isSeen});
  Engine::WebRequest::SetServer([](const Engine::WebRequest&) {  // for all that the sample server isn't asked for
    return Engine::WebReply{Engine::WebResult::ConnectionError, 0, {}, "Nobody else is asked.", {}};
  });
  app.Start();
  KnowDevice();
  MakePackage(Engine::Device().ShippedFolder = dataFolder + "/package");
  SampleServer::Reach(server.Address());
  if (isSeen) {
    app.Run();
    return;
  }
  Player player(out);
  bool isHome = false;
  Morvent::MessageRouter::AddListener<SceneFinishedLoadMessage>(
      [&isHome](const SceneFinishedLoadMessage& message) { isHome = message.NewState == GameState::Home; });
  app.FramesUntil(
      [&, frame = 0]() mutable {
        player.Look();
        if (++frame % 25 == 0) player.Act();  // twice a second
        return isHome;
      },
      5000);
  if (!isHome) throw Engine::Error("The game did not come home.");
  app.Frames(25);  // the loading screen leaves
  player.Look();
  if (!mode.empty()) TellBattle(app, mode, out);
}

}  // namespace Quib::Samples
