#include "framework/UI/UIManager.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "engine/ui/Pointer.h"
#include "framework/Framework.h"
#include "framework/UI/BaseView.h"
#include "framework/UI/UIContext.h"
#include "framework/UI/Unused/EmptyView.h"

namespace {

using Morvent::UIManager;

// Writes every change down: "0 NONE>HOME".
struct Witness : Engine::Component {
  void HandleCreation() override {
    UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&Witness::HandleBefore>(this));
    UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Witness::HandleAfter>(this));
  }
  void HandleBefore(const std::string& previous, const std::string& next, int32_t, const Engine::Any&) {
    Before = previous + ">" + next;
  }
  void HandleAfter(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context) {
    EXPECT_EQ(Before, previous + ">" + next);
    Seen += std::to_string(layer) + " " + previous + ">" + next;
    Seen += context.IsNone() ? " " : "(" + context.ToText() + ") ";
  }
  std::string Take() { return std::exchange(Seen, {}); }
  std::string Before, Seen;
  DESCRIBED(Witness)
};
DESCRIBE(Witness, Engine::Component);

struct UIManagerTest : testing::Test {
  UIManagerTest() {
    Morvent::AddFramework();
    App.Start();
    for (const char* state : {"HOME", "SHOP", "MAP"}) UIManager::Instance().RegisterState(0, state);
    UIManager::Instance().RegisterState(1, "POPUP");
  }
  static std::vector<std::string> Warnings() {
    std::vector<std::string> texts;
    for (const auto& line : Engine::Log::Lines()) texts.push_back(line.Text);
    Engine::Log::Clear();
    return texts;
  }
  Engine::Application App;
  UIManager& Manager = UIManager::Instance();
  Witness& Events = Engine::SceneObject::Create("witness").Add<Witness>();
};

TEST_F(UIManagerTest, EachLayerHasItsOwnState) {
  Manager.ChangeState("HOME");
  Manager.ChangeState("POPUP", "sword");
  Manager.ChangeState("SHOP");
  EXPECT_EQ(Events.Take(), "0 NONE>HOME 1 NONE>POPUP(sword) 0 HOME>SHOP ");
  EXPECT_EQ(Manager.CurrentStates(), (std::vector<std::string>{"SHOP", "POPUP"}));

  Manager.DisableLayer(1);
  Manager.DisableLayer(1);
  Manager.DisableLayer(-1);
  Manager.DisableLayer(32);
  Manager.ChangeState("POPUP");
  EXPECT_EQ(Events.Take(), "1 POPUP>NONE 1 NONE>POPUP ");
  EXPECT_EQ(Manager.OrderedStates().size(), 32u);
  EXPECT_TRUE(Warnings().empty());
}

TEST_F(UIManagerTest, TheSameStateIsEnteredAgainOnlyWithAnotherContext) {
  Morvent::UIContext context;
  context["item"] = "sword";
  Manager.ChangeState("SHOP", context);
  Manager.ChangeState("SHOP", context);
  EXPECT_EQ(Manager.CurrentStateContextMap()[0].second.Get<Morvent::UIContext>()["item"], "sword");
  Events.Take();
  context["item"] = "axe";
  Manager.ChangeState("SHOP", context);
  EXPECT_FALSE(Events.Take().empty());
  Manager.ChangeState("SHOP");
  Manager.ChangeState("SHOP");
  EXPECT_EQ(Events.Take(), "0 SHOP>SHOP ");
}

TEST_F(UIManagerTest, AnInvalidStateChangeOnlyLogsAWarning) {
  struct NoMap : Morvent::IUIStateValidator {
    bool ValidateState(const std::vector<std::string>& current, std::string& target) override {
      if (target == "SHOP" && current[1] == "POPUP") target = "HOME";
      return target != "MAP";
    }
  };
  Manager.RegisterState(2, "HOME");
  Manager.ChangeState("HOUSE");
  Manager.RegisterState(32, "TOO HIGH");
  Manager.ChangeState("TOO HIGH");
  Manager.SetUIStateValidator(std::make_shared<NoMap>());
  Manager.SetUIStateValidator(nullptr);
  Manager.ForceState("MAP");
  EXPECT_EQ(Warnings(), (std::vector<std::string>{"Cant register HOME in layer 2, it was already registered in layer 0",
                                                  "STATE NOT FOUND: HOUSE", "STATE NOT FOUND: TOO HIGH",
                                                  "uiStateValidator can't be null.", "STATE NOT VALID: MAP"}));
  Manager.ChangeState("POPUP");
  Manager.ChangeState("SHOP");
  EXPECT_EQ(Events.Take(), "1 NONE>POPUP 0 NONE>HOME ");
}

TEST_F(UIManagerTest, TheLastRequestWaitsUntilTheCooldownEnds) {
  Engine::Time::SetScale(0);  // the cooldown is in real seconds
  Manager.SetStateChangeCooldown(0.5f);
  Manager.ChangeState("HOME");
  Manager.ChangeState("SHOP", "lost");
  Manager.ChangeState("MAP", "lost");
  Manager.ChangeState("POPUP");  // another layer
  App.Frames(4, 0.1f);
  EXPECT_EQ(Events.Take(), "0 NONE>HOME 1 NONE>POPUP ");
  App.Frames(3, 0.1f);
  EXPECT_EQ(Events.Take(), "0 HOME>MAP ");
  Manager.ChangeState("HOME");  // the change to MAP has started its own cooldown
  EXPECT_EQ(Events.Take(), "");
  Manager.ForceState("SHOP");
  EXPECT_EQ(Events.Take(), "0 MAP>SHOP ");
}

TEST_F(UIManagerTest, AFailingListenerDoesNotStopTheOthers) {
  Manager.OnBeforeViewStateChange.Add([](const std::string&, const std::string&, int32_t, const Engine::Any&) {
    throw Engine::Error("broken screen");
  });
  Engine::SceneObject::Create("second").Add<Witness>();
  Manager.ChangeState("HOME", "x");
  EXPECT_EQ(Events.Take(), "0 NONE>HOME(x) ");
  EXPECT_EQ(Warnings().size(), 1u);
}

TEST_F(UIManagerTest, TheDebugKeysShowAndHideTheDebugState) {
  App.Frame();
  Engine::Input::PressKey("[");
  App.Frames(2);
  EXPECT_EQ(Events.Take(), "31 NONE>DEBUG_STATE_TEMP ");
  Engine::Input::PressKey("]");
  App.Frames(2);
  EXPECT_EQ(Events.Take(), "31 DEBUG_STATE_TEMP>NONE ");
}

TEST_F(UIManagerTest, CallsAfterTheManagerIsDestroyedDoNothing) {
  Engine::DestroyNow(Manager.Owner());
  UIManager& gone = UIManager::Instance();
  EXPECT_EQ(&gone, &UIManager::Instance());
  gone.RegisterState(0, "HOME");
  gone.ChangeState("HOME");
  gone.DisableLayer(0);
  EXPECT_TRUE(gone.CurrentStates().empty());
  Engine::SceneObject::Create("view").Add<Morvent::EmptyView>().BindManager();
  App.Frames(2);
  EXPECT_TRUE(Warnings().empty());
}

TEST(UIManagerLifeTest, EachApplicationHasItsOwnManager) {
  Morvent::AddFramework();
  for (int round = 0; round < 2; ++round) {
    Engine::Application app;
    app.Start();
    EXPECT_TRUE(UIManager::Instance().PossibleStateMap.empty());
    UIManager::Instance().RegisterState(0, "HOME");
    UIManager::Instance().ChangeState("HOME");
    EXPECT_EQ(UIManager::Instance().CurrentStates().size(), 1u);
  }
}

}  // namespace
