#pragma once

#include "engine/assets/Resources.h"
#include "source/Features/AllianceWars/Map/WarMapLoader.h"
#include "tests/source/Features/AllianceWars/TestWar.h"

namespace Quib {

// A war with its map, as the game shows it.
struct SeenWar : FoughtWar {
  Engine::Ref<WarMapLoader> Map;
  int64_t Now = 1000;

  void Build(Phase phase, const std::string& allianceId) {  // the alliance whose nodes are shown
    Begin(phase);
    if (Map) Engine::DestroyNow(Map->Owner());
    const auto map = Engine::Resources::Read<Engine::SceneObject>(
        R"({ "type": "Template", "copy": "Assets/Features/AllianceWars/map.template" })");
    Map = Engine::Copy(map).Find<WarMapLoader>();
    App.Frames(1);
    Map->LoadWarMap(*Facade.Event->Configuration->WarMap);
    Map->SetupNodes(allianceId);
    App.Frames(2);
  }
  void Update(WarNodeStateInfo& node, const Client::TWarNodeState& news) { node.Apply(news, ++Now); }
};

}  // namespace Quib
