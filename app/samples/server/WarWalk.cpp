#include "app/samples/server/WarWalk.h"

#include <unistd.h>

#include "app/samples/game/BattleTale.h"
#include "app/samples/game/Hands.h"
#include "app/samples/game/ModePlayer.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/SampleServer.h"
#include "app/samples/server/Wars.h"
#include "engine/render/Camera.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Camera/TrackedZoom.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Map/IWarNode.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/SkipPopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Samples {
namespace {

class Walker : Hands {
 public:
  Walker(SampleServer& server, const std::function<void()>& look) : _server(server), _look(look) {}

  void GoToEnlistment() {
    The<AllianceFacade>()->CreateAlliance(
        {.Name = "Night Owls", .FlagSourceId = "flag_owl", .FlagPaletteId = "palette_blue"}, {}, {});
    Await("the enlistment", [] { return The<AllianceWarsFacade>()->GetWarPhase() == EAllianceWarsPhase::Enlistment; });
    EnlistOthers(*_server.World());
    Wait(1);
    if (CanTap("Close")) Tap("Close");  // a congratulation
    for (auto* house : Engine::Scenes::FindAll<BaseHomeScreenSlot>()) {
      if (house->Owner().Name == "AllianceWars") house->CentralizeCameraOnObject();
    }
    Wait(2);
    Tap("ALLIANCE WARS");
    See("ALLIANCE_WARS_ENLIST");
  }

  void Enlist() {
    Press("To war!");
    See("ALLIANCE_WARS_MATCHUP");
    Press("Prepare");
    See("ALLIANCE_WARS_PREPARATION");
  }

  // Places two teams on a node, the second one in front. Then unlocks a node that only leaders may defend, and locks it
  // again.
  void Prepare() {
    Approach("The heart", "keep");
    for (const char* fighter : {"Chief", "Wall"}) {
      See("ALLIANCE_WARS_PLAYER_NODE_POPUP");
      Press("New team");
      See("SET_DEFENDERS");
      Press("Clear");  // in case there is a team from an earlier defence
      Press("Add a hero");
      Wait(1);  // until the cards have reached their places
      Press(fighter);
      if (CanTap("Close")) Press("Close");
      Press("DEFEND");
      Press("Defend");  // although the team isn't full
    }
    See("ALLIANCE_WARS_PLAYER_NODE_POPUP");
    Press("Edit");
    See("ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP");
    Press("Down");
    Press("OK");
    Press("Save");
    Await("the map", [] { return CanSee("ALLIANCE_WARS_PREPARATION"); });
    _look();
    TapWarNode("forge");
    for (const char* change : {"Unlock", "Lock"}) {
      See("ALLIANCE_WARS_PLAYER_NODE_POPUP");
      Press(change);
      See("ALLIANCE_WARS_GENERIC_POPUP");
      Press(change);
    }
    Press("Close");
  }

  // Attacks a node; afterwards the game shows that node again.
  void Attack(std::ostream& out) {
    BeginNextPhase();
    See("ALLIANCE_WARS_INVASION");
    Approach("The heart", "market");
    See("ALLIANCE_WARS_ENEMY_NODE_POPUP");
    Press("Attack");
    See("SET_ATTACKERS");
    DescribeFight(Engine::Application::Running(), &ModePlayer::ChooseTeam, out);
    The<AllianceWarsFacade>()->LeaveBattleToAllianceWars();
    See("ALLIANCE_WARS_ENEMY_NODE_POPUP");
    Press("Close");
    Press("Zoom");
    Press("Log");
    See("ALLIANCE_WARS_WAR_LOG");
    Press("Close");
  }

  // Gives war coins to the player, who spends some on a buff for the whole alliance.
  void GiveCoins() {
    const std::string coin = The<AllianceWarsFacade>()->GetCurrencyId();
    const auto coins = [&coin] { return The<InventoryFacade>()->GetItemQuantity(coin); };
    _server.RunAsPlayer([coin](ServerCall& call) { Give(call, coin, 500); });
    The<InventoryFacade>()->UpdatePlayerModels({});
    Await("coin", [&] { return coins() > 0; });
    Press("Blessings");
    See("ALLIANCE_WARS_STORE");
    Press("Donate coins");
    See("ALLIANCE_WARS_UPGRADE_BUFF");
    Press("Slider");
    const int32_t before = coins();
    Press("Donate");
    Await("gift", [&] { return coins() < before; });
    _look();
    Press("Close");
    PressBackKey();
    See("ALLIANCE_WARS_INVASION");
  }

  void Celebrate() {
    for (int32_t invasion = 1; invasion <= 3; ++invasion) {
      BeginNextPhase();
      See("ALLIANCE_WARS_INVASION_RESULT");
      Press("Continue");
    }
    See("ALLIANCE_WARS_CELEBRATION");
    Press("War rewards");
    See("ALLIANCE_WARS_CELEBRATION_REWARDS");
    Press("Tap for your rewards");
    See("REWARD_SYSTEM_POPUP");
    Press("Continue");
    See("ALLIANCE_WARS_CELEBRATION");
  }

 private:
  void BeginNextPhase() { BeginNextWarPhase(*_server.World(), _server.Channel, _server.Time()); }
  // Waits in real time, because news comes over the realtime connection.
  template <class F>
  void Await(const std::string& what, F holds) {
    const auto isThere = [&] { return usleep(200), holds(); };
    if (!Engine::Application::Running().FramesUntil(isThere, 6'000)) {
      throw Engine::MissingError("There is no " + what + ", but: " + Texts());
    }
  }
  void See(const std::string& screen) {
    Await(screen, [&] { return CanSee(screen); });
    Wait(1);
    _look();
  }
  void Press(const std::string& button) {
    Await(button, [&] { return CanTap(button); });
    Tap(button);
    Wait();
  }
  void Approach(const std::string& zone, const std::string& nodeId) {
    Press(zone);
    Await("camera that stands", [] { return !TrackedZoom::Camera()->IsZooming(); });
    Wait();
    TapWarNode(nodeId);
  }

  SampleServer& _server;
  const std::function<void()>& _look;
};

}  // namespace

void TapWarNode(const std::string& id) {
  for (auto* node : AllianceWarsStateController::GetInstance()->Owner().FindAllBelow<IWarNode>(true)) {
    if (node->Id() != id) continue;
    Hands::TapAt(Engine::Camera::Main()->ToScreen(node->GroundPivotPosition() + Engine::Vector3{0, 0.5f, 0}));
  }
}

void WalkThroughWar(SampleServer& server, const std::function<void()>& look, std::ostream& out) {
  SkipPopup::SkipPopups = false;  // the player answers popups by tapping
  Walker walker(server, look);
  walker.GoToEnlistment();
  walker.Enlist();
  walker.Prepare();
  walker.Attack(out);
  walker.GiveCoins();
  walker.Celebrate();
}

}  // namespace Quib::Samples
