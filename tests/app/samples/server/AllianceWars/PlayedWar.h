#pragma once

#include "app/samples/server/Wars.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"
#include "tests/support/PlayedModes.h"

namespace Quib {

// A player in the alliance Owls. GoToWar starts a war against the Foxes, who have no real players.
struct PlayedWar : PlayedModes {
  static Engine::Ref<AllianceWarsFacade> Wars() { return Locator().Resolve<AllianceWarsFacade>(); }
  static Engine::Ref<AllianceFacade> Owls() { return Locator().Resolve<AllianceFacade>(); }
  static Engine::Ref<WarNodeStateInfo> Enemy(const std::string& nodeId) {
    return Wars()->GetMapData("Foxes")->GetNode(nodeId);
  }
  bool Join() {
    Owls()->CreateAlliance({.Name = "Owls"}, {}, {});
    return WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Enlistment; });
  }
  void BeginWar() {
    auto world = Server.World();
    Samples::BeginWarWithFoxes(*world.operator->(), Server.Channel, Server.Time(), world->Players.begin()->second);
  }
  void BeginNextPhase() {
    auto world = Server.World();
    Samples::BeginNextWarPhase(*world.operator->(), Server.Channel, Server.Time());
  }
  bool GoToWar() {
    BeginWar();
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
    if (!WaitInRealTime([] { return Owls()->IsPlayerInAlliance(); })) return false;
    Wars()->Evaluate({}, {}, true);
    return WaitInRealTime([] { return Wars()->GetWarGroupStateInfo() != nullptr; });
  }
};

}  // namespace Quib
