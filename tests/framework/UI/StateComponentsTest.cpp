// Tests the components for UI states that need no code: the list of states, and buttons that change them.
#include <gtest/gtest.h>

#include "engine/assets/Resources.h"
#include "engine/ui/Controls.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/BaseView.h"
#include "framework/UI/UIConfiguration.h"
#include "framework/UI/Unused/ClassTypeRef.h"
#include "framework/UI/Unused/StateFlowComponent.h"
#include "framework/UI/ViewConfiguration.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

struct StateComponentsTest : testing::Test, TestScene {
  // Loads some buttons on a canvas and the usual states.
  void LoadButtons(const std::string& buttons) {
    Load(R"({ "name": "UI", "EventSystem": {}, "Canvas": {}, "UIConfiguration": {
        "_stateMap": [ { "Layer": 0, "StateList": ["HOME", "SHOP", "SHOP_OFFERS", "MAP"] },
                       { "Layer": 1, "StateList": ["POPUP"] } ],
        "_defaultState": [ { "Layer": 0, "State": "HOME" }, { "Layer": 1, "State": "NONE" } ] },
        "children": [)" +
         buttons + "] }");
    App->Frame();
  }
  static std::string Now() {
    std::string text;
    for (const auto& [state, context] : UIManager::Instance().CurrentStateContextMap()) {
      text += state + (context.IsNone() ? " " : "(" + context.ToText() + ") ");
    }
    return text;
  }
};

TEST_F(StateComponentsTest, TheConfigurationDefinesStatesAndTheirViews) {
  Folder.Write("map.asset", R"({ "type": "StateEntrySO",
      "StateMap": [ { "Layer": 0, "StateList": ["HOME", "SHOP"] }, { "Layer": 7, "StateList": ["SETTINGS", "HOME"] } ],
      "DefaultStates": [ { "Layer": 0, "State": "HOME" }, { "Layer": 7, "State": "NONE" } ] })");
  for (const char* force : {"false", "true"}) {
    Load(R"({ "name": "Config", "UIConfiguration": { "_stateMapSO": "Assets/map.asset", "_stateChangeCooldown": 0.3,
              "_forceActiveViews": )" +
         std::string(force) + R"( } },
        { "name": "Home", "active": false, "EmptyView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME"] } },
        { "name": "Shop", "EmptyView": {}, "ViewConfiguration": { "_showOnStateList": ["SHOP"] }, "children": [
          { "name": "Gear", "EmptyView": {}, "ViewConfiguration": { "_showOnStateList": ["SETTINGS"] } } ] })");
    App->Frame();
    EXPECT_EQ(Problems(), "Cant register HOME in layer 7, it was already registered in layer 0\n");
    EXPECT_EQ(Now(), "HOME ");
    EXPECT_TRUE(Object("Home").IsActive());
    EXPECT_FALSE(Object("Shop").IsActive());
    UIManager::Instance().ForceState("SHOP");
    UIManager::Instance().ChangeState("HOME");
    EXPECT_EQ(Now(), "SHOP ");  // the next change has to wait for the cooldown
    App.reset();
  }
}

TEST_F(StateComponentsTest, ASceneMayOverrideTheDefaultStateOfASharedMap) {
  Folder.Write("map.asset", R"({ "type": "StateEntrySO", "StateMap": [ { "StateList": ["HOME", "SHOP"] } ],
                                 "DefaultStates": [ { "State": "HOME" } ] })");
  Load(R"({ "name": "Config", "UIConfiguration": { "_stateMapSO": "Assets/map.asset",
                                                   "_defaultState": [ { "State": "SHOP" } ] } })");
  App->Frame();
  EXPECT_EQ(Now(), "SHOP ");
}

TEST_F(StateComponentsTest, TheFirstScreenMayChangeTheStateBeforeAllViewsAreBound) {
  Load(R"({ "name": "Config", "UIConfiguration": { "_stateMap": [ { "StateList": ["HOME", "SHOP"] } ],
                                                   "_defaultState": [ { "State": "HOME" } ] }, "children": [
      { "name": "Home", "EmptyView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME"] } },
      { "name": "Shop", "EmptyView": {}, "ViewConfiguration": { "_showOnStateList": ["SHOP"] } } ] })");
  UIManager::Instance().OnAfterViewStateChange.Add(
      [isFirst = true](const std::string&, const std::string&, int32_t, const Engine::Any&) mutable {
        if (std::exchange(isFirst, false)) UIManager::Instance().ChangeState("SHOP");
      });
  App->Frame();
  EXPECT_EQ(Now(), "SHOP ");
  EXPECT_TRUE(Object("Shop").IsActive() && !Object("Home").IsActive());
}

TEST_F(StateComponentsTest, ATabEntersTheLastUsedOfItsStates) {
  LoadButtons(R"({ "name": "Tab", "Image": {}, "Button": {},
                   "ChangeStateComponent": { "_state": "SHOP", "_possibleStateList": ["SHOP_OFFERS"] } })");
  EXPECT_EQ(Now(), "HOME ");
  Tap("Tab");
  EXPECT_EQ(Now(), "SHOP ");
  UIManager::Instance().ChangeState("SHOP_OFFERS", "sword");
  UIManager::Instance().ChangeState("MAP");
  Find<Engine::Button>("Tab").Interactable = false;
  Tap("Tab");
  EXPECT_EQ(Now(), "MAP ");
  Find<Engine::Button>("Tab").Interactable = true;
  Tap("Tab");
  EXPECT_EQ(Now(), "SHOP_OFFERS ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(StateComponentsTest, AToggleFollowsTheCurrentState) {
  LoadButtons(R"({ "name": "Group", "ToggleGroup": { "AllowsNone": true } },
    { "name": "Shop", "Image": {}, "Toggle": { "Group": "#Group" },
      "ChangeStateComponent": { "_state": "SHOP", "_dispatchClick": true, "_forceStateSync": true } },
    { "name": "Map", "Image": {}, "Toggle": { "Group": "#Group" },
      "ChangeStateComponent": { "_state": "MAP", "_forceStateSync": true } })");
  UIManager::Instance().ChangeState("SHOP", "sword");
  EXPECT_TRUE(Find<Engine::Toggle>("Shop").IsOn());
  // Switching the toggle on counts as a click, which must not enter the state again.
  EXPECT_EQ(Now(), "SHOP(sword) ");
  UIManager::Instance().ChangeState("MAP");
  App->Frames(2);
  EXPECT_FALSE(Find<Engine::Toggle>("Shop").IsOn());
  EXPECT_TRUE(Find<Engine::Toggle>("Map").IsOn());
  UIManager::Instance().ChangeState("HOME");
  App->Frames(2);
  EXPECT_FALSE(Find<Engine::Toggle>("Map").IsOn());
  EXPECT_EQ(Now(), "HOME ");
}

TEST_F(StateComponentsTest, AFlowReturnsToTheStateThatWasLeftLast) {
  LoadButtons(R"({ "name": "Back", "Image": {}, "StateFlowComponent": { "_stateFlowList": [
                     { "_fromState": "MAP", "_toState": " HOME,SHOP ," } ] } })");
  UIManager& manager = UIManager::Instance();
  manager.ChangeState("MAP");
  Tap("Back");
  EXPECT_EQ(Now(), "HOME ");
  Tap("Back");
  EXPECT_EQ(Problems(), "Could not find a state to go to\n");
  manager.ChangeState("SHOP", "sword");
  manager.ChangeState("MAP", "harbour");
  Tap("Back");
  EXPECT_EQ(Now(), "SHOP(sword) ");  // with the context with which it was entered
  manager.ChangeState("MAP");
  Morvent::MessageRouter::RaiseMessage(Morvent::StateFlowComponentInjectStateMessage{"HOME"});
  Tap("Back");
  EXPECT_EQ(Now(), "HOME ");
}

TEST_F(StateComponentsTest, AStackReopensEarlierStatesInReverseOrder) {
  LoadButtons(R"({ "name": "Again", "Image": {}, "StateStackComponent": { "_possibleStateList": ["HOME"] } })");
  UIManager& manager = UIManager::Instance();
  Tap("Again");
  EXPECT_EQ(Now(), "HOME ");
  manager.ChangeState("SHOP", "sword");
  manager.ChangeState("HOME");
  manager.ChangeState("MAP");
  manager.ChangeState("HOME");
  Tap("Again");
  EXPECT_EQ(Now(), "MAP ");
  manager.ChangeState("HOME");
  Tap("Again");
  EXPECT_EQ(Now(), "SHOP(sword) ");
  manager.ChangeState("HOME");
  Tap("Again");
  EXPECT_EQ(Now(), "HOME ");
  manager.DisableLayer(0);  // this doesn't enter a state
  manager.ChangeState("HOME");
  Tap("Again");
  EXPECT_EQ(Problems(), "");
}

TEST_F(StateComponentsTest, ALayerClosesOnAClickOrAfterATime) {
  LoadButtons(R"({ "name": "Close", "Image": {}, "DisableLayerComponent": { "_layer": 1 } },
    { "name": "Timer", "active": false, "DisableLayerComponent": {
        "_layer": 1, "_disableLayerBehaviour": "DisableLayerOnEnable", "_delayTime": 1 } })");
  UIManager& manager = UIManager::Instance();
  manager.ChangeState("POPUP");
  Tap("Close");
  EXPECT_EQ(Now(), "HOME ");
  manager.ChangeState("POPUP");
  Object("Timer").SetActive(true);
  App->Frame(0.5f);
  Object("Timer").SetActive(false);  // before its time is over
  App->Frames(3, 0.5f);
  EXPECT_EQ(Now(), "HOME POPUP ");
  Object("Timer").SetActive(true);
  App->Frames(3, 0.5f);
  EXPECT_EQ(Now(), "HOME ");
}

TEST_F(StateComponentsTest, TheDebugOverlayShowsAndChangesAllLayers) {
  LoadButtons(R"({ "name": "Overlay", "StateDebuggerView": { "_layerDebugComponent": "#Row" }, "children": [
    { "name": "Row", "LayerDebugComponent": { "_titleText": "#Title", "_disableLayerDebugComponent": "#Clear",
                                              "_changeStateDebugComponent": "#State" }, "children": [
      { "name": "Title", "Label": {} },
      { "name": "Clear", "Image": {}, "Toggle": {},
        "DisableLayerDebugComponent": { "_stateToggle": "#Clear", "_buttonText": "#Clear name" },
        "children": [{ "name": "Clear name", "Label": {} }] },
      { "name": "State", "Image": {}, "Toggle": {},
        "ChangeStateDebugComponent": { "_stateToggle": "#State", "_buttonText": "#State name" },
        "children": [{ "name": "State name", "Label": {} }] } ] } ] })");
  App->Frame();
  auto rows = [] {
    std::string text;
    for (auto* row : Object("Overlay").Children()) {
      if (!row->IsActive()) continue;
      for (auto* part : row->Children()) {
        if (!part->IsActive()) continue;
        text += part->FindBelow<Engine::Label>(true)->Text;
        auto toggle = part->Find<Engine::Toggle>();
        text += toggle && toggle->IsOn() ? "+ " : " ";
      }
    }
    return text;
  };
  EXPECT_EQ(rows(), "");
  Engine::Input::PressKey("[");
  App->Frames(2);
  EXPECT_EQ(rows(),
            "Layer 0 Layer 0 HOME+ SHOP SHOP_OFFERS MAP Layer 1 Layer 1+ POPUP Layer 31 Layer 31 DEBUG_STATE_TEMP+ ");
  EXPECT_EQ(Now(), "HOME DEBUG_STATE_TEMP ");

  auto press = [](const std::string& text) {
    for (auto* label : Engine::Scenes::FindAll<Engine::Label>()) {
      auto toggle = label->Owner().Parent()->Find<Engine::Toggle>();
      if (label->Text == text && toggle) toggle->SetIsOn(true);
    }
  };
  press("MAP");
  press("POPUP");
  EXPECT_EQ(Now(), "MAP POPUP DEBUG_STATE_TEMP ");
  press("Layer 31");
  EXPECT_EQ(Now(), "MAP POPUP ");
  EXPECT_EQ(rows(), "");
  EXPECT_EQ(Problems(), "");
}

struct Command : Engine::Object {
  DESCRIBED(Command)
};
DESCRIBE(Command, Engine::Object);
struct Queue : Engine::DataAsset {
  Morvent::ClassTypeRef Known, Old, Lost;
  DESCRIBED(Queue)
};
DESCRIBE(Queue, Engine::DataAsset, Known, Old, Lost);

TEST_F(StateComponentsTest, DataCanReferToClassesByName) {
  Load("");
  auto queue = Engine::Resources::Read<Queue>(R"({ "type": "Queue", "Known": { "_classRef": "Command" },
      "Old": { "_classRef": "Game.Commands.Command, Game" }, "Lost": { "_classRef": "Gone" } })");
  EXPECT_EQ(queue->Known.Type(), &Command::OwnType);
  EXPECT_EQ(queue->Old.Type(), &Command::OwnType);
  EXPECT_EQ(queue->Lost.ToString(), "(None)");
  EXPECT_EQ(Problems(), "'Gone was referenced but class type was not found.\n");
  EXPECT_EQ(Morvent::ClassTypeRef(std::string(Morvent::ClassTypeRef(&Command::OwnType))), queue->Known);
}

}  // namespace
