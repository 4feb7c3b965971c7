#pragma once

#include <filesystem>

#include "engine/assets/Resources.h"
#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "tests/support/TestScene.h"

namespace Quib {

// An empty battle stage without a running battle. The test adds what it needs.
struct BattleStage : TestScene {
  std::unique_ptr<QuibVadovView> View;

  explicit BattleStage(const std::string& objects = "") {  // further objects of the scene, beside the root
    Folder.Write("project.asset",
                 R"({ "type": "Project", "FirstScene": "first", "Layers": ["Default", "UI", "Character",
      "VadovAttacker", "VadovDefender", "VadovParticle", "VadovParticleMirror"] })");
    using Shaders = VadovViewConstants::Shaders;
    for (const std::string shader :
         {Shaders::BODY_ALPHA_CUT_SHADER_NAME, Shaders::EYES_ALPHA_CUT_SHADER_NAME, Shaders::ICE_BODY_SHADER_NAME,
          Shaders::ICE_EYES_SHADER_NAME, Shaders::RETRO_ICE_BODY_SHADER_NAME, Shaders::RETRO_ICE_OUTLINE_SHADER_NAME,
          Shaders::RETRO_OUTLINE_SHADER_NAME}) {
      Folder.Write("BuiltIn/" + shader + ".asset", R"({ "type": "Shader", "Name": ")" + shader + "\" }");
    }
    std::filesystem::copy("Assets/BuiltIn/vadov", Folder.Path + "/BuiltIn/vadov",
                          std::filesystem::copy_options::recursive);
    Load(
        R"({ "name": "Stage", "MaestroSceneObject": { "_helpersParent": "#Helpers", "_defaultParentTransform": "#Actors",
          "_attackerHelperSpawner": "#Attackers", "_defenderHelperSpawner": "#Defenders" },
        "children": [ { "name": "Helpers" }, { "name": "Actors" }, { "name": "Near" }, { "name": "Far", "at": [12, 0, 0] },
          { "name": "Attackers", "layer": "VadovAttacker", "LineObjectSpawner": { "_first": "#Near", "_last": "#Far" } },
          { "name": "Defenders", "layer": "VadovDefender", "LineObjectSpawner": { "_first": "#Near", "_last": "#Far" } } ] })" +
        (objects.empty() ? "" : ", " + objects));
    App->Frames(2);
    View = std::make_unique<QuibVadovView>(Find<MaestroSceneObject>("Stage"));
  }
  ~BattleStage() { View = nullptr; }

  // Adds a place. Clips refer to it by the name of its type.
  HelperComponent& Place(EHelper type, Engine::Vector3 position = {}) const {
    auto& place =
        Engine::SceneObject::Create(Engine::EnumName(type), View->Root->HelpersParent()).Add<HelperComponent>();
    place.SetType(type);
    place.Owner().SetPosition(position);
    View->Objects->AddSceneObject(Engine::EnumName(type), place.SceneObject());
    return place;
  }
  // Adds a fighter at its place in the row, with a body and everything else except clips. A second fighter moves the
  // first one.
  SceneActor& Fighter(const std::string& id, Battle::EVadovTeam team) const {
    auto& fighter = Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "SceneActor": {},
      "CharacterComponent": {}, "FollowerComponent": {}, "Animator": {}, "AnimationBuffer": {},
      "AnimationComponent": { "CanBlend": true }, "SubHelperContainerComponent": {}, "EventDispatcherComponent": {},
      "children": [ { "name": "Body", "SpriteRenderer": {} }, { "name": "FX_loc", "at": [0, 1, 0] }, { "name": "Prop" } ] })"));
    fighter.Name = id;
    auto& actor = *fighter.Find<SceneActor>();
    const auto inTeam = [&](const auto& one) { return View->Characters->GetCharacterTeam(one->Identifier()) == team; };
    const auto order = std::ranges::count_if(View->Characters->AllCharacters(), inTeam);
    View->Characters->AddCharacter(team, int32_t(order), id, actor);
    return actor;
  }
};

}  // namespace Quib
