#pragma once

#include "source/Battle/Skills/Enumerations.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "tests/support/TestScene.h"

namespace Quib {

// The stage of a battle with nothing on it but what the test puts there. Nobody fights.
struct BattleStage : TestScene {
  std::unique_ptr<QuibVadovView> View;

  explicit BattleStage(const std::string& objects = "") {  // of the scene, beside the root
    Folder.Write("project.asset",
                 R"({ "type": "Project", "FirstScene": "first", "Layers": ["Default", "UI", "Character",
      "VadovAttacker", "VadovDefender", "VadovParticle", "VadovParticleMirror"] })");
    Load(
        R"({ "name": "Stage", "MaestroSceneObject": { "_helpersParent": "#Helpers", "_defaultParentTransform": "#Actors" },
      "children": [ { "name": "Helpers" }, { "name": "Actors" } ] })" +
        (objects.empty() ? "" : ", " + objects));
    App->Frames(2);
    View = std::make_unique<QuibVadovView>(Find<MaestroSceneObject>("Stage"));
  }
  ~BattleStage() { View = nullptr; }

  // A place, which the clips call by the name of its type.
  HelperComponent& Place(EHelper type, Engine::Vector3 position = {}) const {
    auto& place =
        Engine::SceneObject::Create(Engine::EnumName(type), View->Root->HelpersParent()).Add<HelperComponent>();
    place.SetType(type);
    place.Owner().SetPosition(position);
    View->Objects->AddSceneObject(Engine::EnumName(type), place.SceneObject());
    return place;
  }
  // Somebody with all that can follow, on his side's layer.
  SceneActor& Fighter(const std::string& id, Battle::EVadovTeam team) const {
    auto& fighter = Engine::SceneObject::Create(id, View->Root->DefaultParentTransform());
    const bool isAttacker = team == Battle::EVadovTeam::Team1;
    fighter.Layer = isAttacker ? VadovViewConstants::AttackerSceneLayer() : VadovViewConstants::DefenderSceneLayer();
    auto& actor = fighter.Add<SceneActor>();
    fighter.Add<FollowerComponent>();
    View->Objects->AddSceneObject(id, actor, true);
    return actor;
  }
};

}  // namespace Quib
