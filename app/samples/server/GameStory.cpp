#include "app/samples/server/GameStory.h"

#include <ostream>

#include "app/samples/game/AnalyticsLog.h"
#include "app/samples/game/BattleTale.h"
#include "app/samples/game/Hands.h"
#include "app/samples/server/LoginCalendars.h"
#include "app/samples/server/Raids.h"
#include "app/samples/server/SampleGame.h"
#include "app/samples/server/Tutorial.h"
#include "app/samples/server/TutorialHand.h"
#include "app/samples/server/WarWalk.h"
#include "app/samples/server/Wars.h"
#include "app/start/TextReporter.h"
#include "engine/Application.h"
#include "framework/Frames/EventProxy.h"

namespace Quib::Samples {

int DescribeGame(std::ostream& out, const std::string& dataFolder, const std::string& mode) {
  const bool isSeen = Engine::HasDisplay();
  SampleGame game(dataFolder, isSeen);
  const AnalyticsLog events(dataFolder + "/events.txt");
  SampleServer& server = game.Server;
  Engine::Application& app = game.App;
  HurryWar(*server.World());
  if (isSeen && mode.empty()) server.World()->Of<LoginCalendars>().OpenAfter = LoginCalendars::FiveMinutes;
  if (mode == "newcomer") server.RunAsPlayer(&BecomeNewcomer);
  if (mode == "revenge") StealCrate(*server.Player(), server.Time());
  if (mode == "war" && isSeen) {
    auto world = server.World();
    BeginWarWithFoxes(*world, server.Channel, server.Time(), world->Players.begin()->second);
  }
  if (isSeen) {
    Morvent::EventProxy::OnUpdate.AddListener([&server, next = int64_t()]() mutable {  // keeps the war running
      if (server.Time() < next) return;
      next = server.Time() + 1000;
      MoveWar(*server.World(), server.Channel, server.Time());
    });
    return app.Run();
  }
  TextReporter player(out, mode == "newcomer" ? GameState::Intro : GameState::Home);
  if (!app.FramesUntil([&player] { return player.PlayFrame(); }, 5000)) {
    throw Engine::Error("The game hasn't reached the home screen.");
  }
  player.ReportAllTexts();
  if (mode == "newcomer") {
    const auto isThrough = [&player, hand = TutorialHand(), frame = 0]() mutable {
      if (++frame % 25 == 0) player.ReportTexts();
      hand.PlayFrame();
      return TutorialHand::Place() == "none" && Hands::CanSee("HOME");
    };
    if (!app.FramesUntil(isThrough, 8000)) throw Engine::Error("The tutorial hasn't been completed.");
    player.ReportTexts();
  } else if (mode == "war") {
    WalkThroughWar(server, [&player] { player.ReportTexts(); }, out);
  } else if (!mode.empty()) {
    DescribeBattle(app, mode, out);
  }
  return 0;
}

}  // namespace Quib::Samples
