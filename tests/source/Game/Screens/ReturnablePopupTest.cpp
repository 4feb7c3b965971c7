#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/QuibView.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/ReturnableTabControllerViewModel.h"
#include "source/Game/Screens/UINavigationStrategy.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

struct RulesViewModel : Quib::ReturnableTabControllerViewModel {
  void SetData(const Engine::Any& data) override { Event = data; }
  Engine::Any GetContext() override { return Event; }
  Engine::Any GetContext(int32_t) override { return {}; }
  std::string _infoPopupUiState() const override { return "RULES"; }
  std::string _backtrackUiState() const override { return "CHARACTER"; }
  Engine::Any Event;
  DESCRIBED(RulesViewModel)
};
DESCRIBE(RulesViewModel, Quib::ReturnableTabControllerViewModel);

struct ReturnablePopupTest : testing::Test, TestScene {
  ReturnablePopupTest() {
    Load(
        R"({ "name": "Rules", "QuibView": {}, "ViewConfiguration": { "_showOnStateList": ["RULES"] }, "RulesViewModel": {} })");
    for (const char* state : {"HOME", "MAP", "LOBBY", "CHARACTER"}) UIManager::Instance().RegisterState(0, state);
    UIManager::Instance().RegisterState(1, "RULES");
    App->Frame();
    Find<Quib::QuibView>("Rules").BindManager();
    Glidan::ServiceFactory::Instance().Resolve<Quib::QuibStateManager>()->RequestStateChange(Quib::GameState::Home);
    Back = Glidan::ServiceFactory::Instance().Resolve<Quib::BackButtonFacade>();
    for (const char* state : {"HOME", "MAP", "LOBBY"}) UIManager::Instance().ChangeState(state);
    UIManager::Instance().ChangeState("RULES", "cup");
  }
  void VisitCharacter() {
    auto& popup = Find<RulesViewModel>("Rules");
    popup.GetNavigationStrategy().OnElementClick("CHARACTER", "ann", popup.GetContext());
  }
  static std::string Shown() {
    std::string states;
    for (const auto& [state, context] : UIManager::Instance().CurrentStateContextMap()) {
      states += state + (context.IsNone() ? "" : "(" + context.ToText() + ")") + " ";
    }
    return states;
  }
  Engine::Ref<Quib::BackButtonFacade> Back;
};

TEST_F(ReturnablePopupTest, GoingBackFromACharacterShowsThePopup) {
  for (int visit = 0; visit < 2; ++visit) {
    VisitCharacter();
    EXPECT_EQ(Shown(), "CHARACTER(ann) ");
    Back->GoBack();
    EXPECT_EQ(Shown(), "LOBBY RULES(cup) ");
  }
  UIManager::Instance().DisableLayer(1);
  Back->GoBack();
  EXPECT_EQ(Shown(), "MAP ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(ReturnablePopupTest, APopupShownOverTheCharacterRestoresItsScreen) {
  VisitCharacter();
  UIManager::Instance().ChangeState("RULES", "cup");
  EXPECT_EQ(Shown(), "LOBBY RULES(cup) ");
  EXPECT_EQ(Problems(), "");
}

}  // namespace
