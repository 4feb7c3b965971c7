#pragma once

#include "app/samples/texts/SampleFiles.h"
#include "engine/files/Files.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Hud/VadovActionsItemViewModel.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "tests/support/ScreenTest.h"
#include "tests/support/TableOfTexts.h"
#include "tests/support/TestBattle.h"

namespace Quib {

// Stands for a fighter on the stage. The interface only needs the position on the screen.
struct StandIn : Engine::Component, ISceneObject {
  std::string Id;
  Engine::Vector2 Feet;  // on the screen
  int32_t LayerIndex = 0;
  Engine::Event<int32_t> LayerChanged;

  const std::string& Identifier() const override { return Id; }
  void SetIdentifier(const std::string& identifier) override { Id = identifier; }
  int32_t Layer() const override { return LayerIndex; }
  void SetLayer(int32_t layer) override { LayerIndex = layer; }
  Engine::Event<int32_t>& OnChangeLayer() override { return LayerChanged; }
  Engine::SceneObject& EngineObject() const override { return Owner(); }
  Engine::Vector3 RenderPosition() const override { return {}; }
  Engine::Vector3 MirrorPosition() const override { return {}; }
  Engine::Vector2 GetScreenPosition(Engine::Vector3 offset) const override {
    return {Feet.X, Feet.Y + offset.Y * 110};  // the size of one unit in the front row
  }
};

// The interface of a battle in front of an empty stage. The test sends the messages of the battle's view, and reads and
// taps like a player. Health and skills come from the fighters of the battle rules.
//   EnterAll();
//   Hit("eve", 500);
struct HudStage : ScreenTest {
  std::shared_ptr<Battle::VadovModel> Model;

  HudStage() : ScreenTest("scene_ui_vadov") {
    Engine::SceneObject::Create("Events").Add<Engine::EventSystem>();
    Morvent::UIManager::Instance().RegisterState(0, "VADOV");
    Morvent::UIManager::Instance().ChangeState("VADOV");
    Wait();
  }

  // Adds up to five fighters on each side, from the middle outwards. On a boss's stage the first defender is the boss.
  void Enter(const std::vector<Battle::Support::Fighter>& attackers,
             const std::vector<Battle::Support::Fighter>& defenders, std::shared_ptr<IStageInfo> bossStage = {}) {
    Model = Battle::Support::MakeModel(attackers, defenders);
    if (bossStage) {
      auto& root = Engine::SceneObject::Create("Stage").Add<MaestroSceneObject>();
      root.Boss = *Model->Team2[0];
      root.Stage = std::move(bossStage);
    }
    std::map<Battle::EVadovTeam, int32_t> count;
    for (Battle::VadovCharacter* fighter : Model->AllCharacters) {
      const int32_t order = count[fighter->Team]++;
      const float side = fighter->Team == Battle::EVadovTeam::Team1 ? -1 : 1;
      auto& standIn = Engine::SceneObject::Create(fighter->UniqueId).Add<StandIn>();
      standIn.Id = fighter->UniqueId;
      standIn.Feet = {640 + side * (130 + 135 * float(order)), order % 2 == 0 ? 250.f : 330.f};
      const std::string marker = (side < 0 ? "attacker_" : "defender_") + fighter->Name;
      SendMessage(AddStatusBarMessage{fighter->GameItemId(), fighter->Team, On(fighter->Name), marker, *fighter});
      SendMessage(ShowStatusBarMessage{On(fighter->Name), true});
      ReportHealth(*fighter, false);
    }
    Wait();
  }
  void EnterAll() {  // ann, bob, cid and dan against eve, fay, gus and hal
    Enter({{.Id = "ann", .Health = 4100},
           {.Id = "bob", .Health = 2180},
           {.Id = "cid", .Health = 980},
           {.Id = "dan", .Health = 70}},
          {{.Id = "eve", .Health = 9500},
           {.Id = "fay", .Health = 1290},
           {.Id = "gus", .Health = 310},
           {.Id = "hal", .Health = 2400}});
  }
  template <class Message>
  static void SendMessage(const Message& message) {
    Morvent::MessageRouter::RaiseMessage(message);
  }
  Battle::VadovCharacter& Fighter(const std::string& name) const {
    for (Battle::VadovCharacter* fighter : Model->AllCharacters) {
      if (fighter->Name == name) return *fighter;
    }
    throw Engine::MissingError("No object is called " + name + ".");
  }
  Engine::Ref<ISceneObject> On(const std::string& name) const {  // the fighter's object on the stage
    return TestScene::Find<StandIn>(Fighter(name).UniqueId);
  }
  void TapOn(const std::string& name) const { TapAt(On(name)->GetScreenPosition({0, 0.6f, 0})); }
  static void TapSkill(const std::string& id) {
    for (const auto* button : Engine::Scenes::FindAll<VadovActionsItemViewModel>()) {
      const Engine::Vector3 position = button->Owner().Position();
      if (button->SkillId == id) return TapAt({position.X, position.Y});
    }
    throw Engine::MissingError("There is no button for " + id + ".");
  }
  void Hit(const std::string& name, int32_t damage) {  // waits until the fighter's health bar has stopped moving
    Fighter(name).Damage(damage);
    ReportHealth(Fighter(name), true);
    Wait(1.2f);
  }
  void ShowSkills(const std::string& name, std::vector<UISkillInfo> skills, std::vector<UISkillInfo> passives = {}) {
    SendMessage(SetAttackerSkills{Fighter(name), std::move(passives), std::move(skills)});
    SendMessage(ShowAttackerSkills());
    Wait();
  }

 private:
  void ReportHealth(const Battle::VadovCharacter& fighter, bool isAnimated) const {
    const auto& health = fighter.Stats.Health;
    SendMessage(HealthStatusBarMessage{isAnimated, health.CurrentValue(), health.BaseValue(), On(fighter.Name)});
  }
};

// The same with the texts of the sample game.
struct SpokenHudStage : HudStage {
  TableOfTexts Table;

  SpokenHudStage() {
    std::string texts;
    for (const std::string& file : SampleFiles("texts.csv")) texts += Engine::Files::ReadText(file);
    Table.Bring("1", texts);
    const auto speaker = Glidan::ServiceFactory::Instance().RegisterSingleton<LocalizationService>(
        Engine::MakeOwned<LocalizationService>(Engine::MakeOwned<LocInternalImpl>(LocInternalImpl::Managers{Table})));
    EXPECT_TRUE(App.FramesUntil([speaker] { return speaker->Ready(); }));
  }
};

}  // namespace Quib
