#include "app/samples/server/GameStory.h"

#include <ostream>
#include <set>

#include "app/samples/game/BattleTale.h"
#include "app/samples/game/Hands.h"
#include "app/samples/server/Raids.h"
#include "app/samples/server/SampleGame.h"
#include "app/samples/server/Tutorial.h"
#include "app/samples/server/TutorialHand.h"
#include "app/samples/server/WarWalk.h"
#include "app/samples/server/Wars.h"
#include "engine/Application.h"
#include "engine/device/Device.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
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
  // Taps the buttons that a player has to accept on the way.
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

}  // namespace

void TellGame(std::ostream& out, const std::string& dataFolder, const std::string& mode) {
  const bool isSeen = Engine::HasDisplay();
  SampleGame game(dataFolder, isSeen);
  SampleServer& server = game.Server;
  Engine::Application& app = game.App;
  HurryWar(*server.World(), 5 * 60 * 1000);
  if (mode == "newcomer") server.Act(&BecomeNewcomer);
  if (mode == "revenge") StealCrate(*server.Player(), server.Time());
  if (mode == "war" && isSeen) {
    auto world = server.World();
    BeginWarWithFoxes(*world.operator->(), server.Channel, server.Time(), world->Players.begin()->second);
  }
  if (isSeen) {
    Morvent::EventProxy::OnUpdate.AddListener([&server, next = int64_t()]() mutable {  // the war goes on by the clock
      if (server.Time() < next) return;
      next = server.Time() + 1000;
      MoveWar(*server.World(), server.Channel, server.Time());
    });
    app.Run();
    return;
  }
  Player player(out);
  bool isHome = false;
  const GameState end = mode == "newcomer" ? GameState::Intro : GameState::Home;
  Morvent::MessageRouter::AddListener<SceneFinishedLoadMessage>(
      [&isHome, end](const SceneFinishedLoadMessage& message) { isHome = message.NewState == end; });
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
  if (mode == "newcomer") {
    const auto isThrough = [&player, hand = TutorialHand(), frame = 0]() mutable {
      if (++frame % 25 == 0) player.Look();
      hand.PlayFrame();
      return TutorialHand::Place() == "none" && Hands::Sees("HOME");
    };
    if (!app.FramesUntil(isThrough, 8000)) throw Engine::Error("The tutorial has not come to its end.");
    player.Look();
  } else if (mode == "war") {
    WalkThroughWar(
        server, [&player] { player.Look(); }, out);
  } else if (!mode.empty()) {
    TellBattle(app, mode, out);
  }
}

}  // namespace Quib::Samples
