// Tests the player's name and level, the back button, and the buttons that lead to other screens.
#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Common/Components/QuibChangeStateComponent.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Home/TopBar/UIViewModel.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/NavigationConfigurerViewModel.h"
#include "source/Game/Screens/UINavigationStrategy.h"
#include "source/Game/TopBar/TopBarMessages.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/TestScene.h"

namespace {

using Glidan::ServiceFactory;
using Morvent::MessageRouter;
using Morvent::UIManager;

struct HomeHeaderTest : testing::Test, TestScene {
  void LoadOnCanvas(const std::string& objects) {
    Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": {}, "children": [)" + objects +
         "] }");
    UIManager& manager = UIManager::Instance();
    for (const char* state : {"HOME", "CAMPAIGN", "GACHA", "SHOP", "GAME_SETTINGS", "PLAYER_PROFILE", "LOADING_01"}) {
      manager.RegisterState(0, state);
    }
    manager.RegisterState(1, "CHARACTER_LEVEL_UP");
  }
  static std::string Now() {  // states with their contexts
    std::string now;
    for (const auto& [state, context] : UIManager::Instance().CurrentStateContextMap()) {
      now += state + (context.IsNone() ? "" : "(" + context.ToText() + ")") + " ";
    }
    return now;
  }
};

// ---- The player's name and level

struct PlayerCornerTest : HomeHeaderTest {
  PlayerCornerTest() {
    LoadOnCanvas(R"({ "name": "Header", "UIViewModel": {} })");
    auto& services = ServiceFactory::Instance();
    using Quib::InventoryFacade;
    Inventory = services.RegisterSingleton<InventoryFacade>(
        Engine::MakeOwned<InventoryFacade>(Engine::Ref<Quib::InventoryService>(), Engine::Ref<Quib::GameItemFacade>(),
                                           Engine::Ref<Quib::FeatureItemService>()));
    SetLevel(9, 50);
    services.RegisterSingleton<Quib::TopBarPreviewFacade>(Engine::MakeOwned<Quib::TopBarPreviewFacade>(Inventory));
    Quib::AccountSystem::Instance().PlayerInfo = {.Name = "Ann"};
    App->Frame();
  }
  void SetLevel(int32_t level, int32_t experience) {  // of 100
    auto& player = Inventory->PlayerExperience;
    player.Level = level;
    player.MaxLevel = 10;
    player.CurrentLevelXp = experience;
    player.TargetLevelXp = 100;
  }
  static Quib::UIViewModel& Header() { return Find<Quib::UIViewModel>("Header"); }
  Engine::Ref<Quib::InventoryFacade> Inventory;
};

TEST_F(PlayerCornerTest, TheCornerFollowsTheNameAndTheLevel) {
  using Quib::UIRewardType;
  EXPECT_EQ(Header().PlayerName, "Ann");
  EXPECT_EQ(Header().PlayerLevel, 9);
  EXPECT_EQ(Header().LevelExperience, 0.5f);
  EXPECT_FALSE(Header().IsMaxLevel.Value());

  Quib::AccountSystem::Instance().PlayerInfo->Name = "Bea";
  MessageRouter::RaiseMessage(Quib::PlayerNameMessage());
  EXPECT_EQ(Header().PlayerName, "Bea");

  Quib::HUDInfoPreviewMessage coming;  // experience flies to the bar, in two pieces
  Quib::HUDInfoConfirmationMessage come;
  coming.PreviewType = come.PreviewType = UIRewardType::XP;
  come.Amount = 25;
  for (float experience : {0.75f, 1.0f}) {
    MessageRouter::RaiseMessage(coming);
    MessageRouter::RaiseMessage(come);
    EXPECT_EQ(Header().LevelExperience, experience);
  }
  Header().OnProgressionBarEnd();
  EXPECT_TRUE(Header().LevelUp.Value());

  SetLevel(10, 0);
  MessageRouter::RaiseMessage(Quib::LevelUpMessage());
  EXPECT_EQ(Header().PlayerLevel, 10);
  EXPECT_TRUE(Header().IsMaxLevel.Value());
}

TEST_F(PlayerCornerTest, TheCornerSaysAHundredPercentOnlyAtTheNextLevel) {
  for (const auto& [experience, percent] : {std::pair(0, 0), {29, 29}, {994, 99}, {999, 99}, {1000, 100}}) {
    SetLevel(9, experience);
    Inventory->PlayerExperience.TargetLevelXp = experience > 100 ? 1000 : 100;
    MessageRouter::RaiseMessage(Quib::LevelUpMessage());
    EXPECT_EQ(Header().LevelPercent, percent) << experience;
  }
}

TEST_F(PlayerCornerTest, TheCornerOpensThePlayersScreens) {
  Quib::AccountSystem::Instance().SetTutorialOwner("player 7");
  Header().OnPlayerNamePressed();
  EXPECT_EQ(Now(), "PLAYER_PROFILE(player 7) ");
  Header().OnGameSettingsPressed();
  MessageRouter::RaiseMessage(Quib::OnRequestCharacterLevelUpPopup());
  EXPECT_EQ(Now(), "GAME_SETTINGS CHARACTER_LEVEL_UP ");
  Header().GotoCityBuilder();
  EXPECT_EQ(ServiceFactory::Instance().Resolve<Quib::QuibStateManager>()->CurrentState(), Quib::GameState::Home);

  UIManager::Instance().ChangeState("LOADING_01");
  App->Frame();
  EXPECT_FALSE(Header().NoLoadingScreen || Header().ShouldShowEventHomeIcons);
  UIManager::Instance().ChangeState("HOME");
  App->Frame();
  EXPECT_TRUE(Header().NoLoadingScreen && Header().ShouldShowEventHomeIcons);
}

TEST_F(PlayerCornerTest, NotificationsAreCountedUpToThree) {
  const auto label = [](int32_t count) {
    const auto labels = Quib::UIViewModel::NotificationLabel(count);
    return labels.empty() ? "none" : labels.at(0);
  };
  EXPECT_EQ(label(0), "none");
  EXPECT_EQ(label(3), "3");
  EXPECT_EQ(label(4), "3+");
}

// ---- The back button

struct Wars : Quib::AllianceWarsFacade {
  std::shared_ptr<Quib::AllianceWarsEventData> GetCurrentEventData() const override { return Event; }
  std::shared_ptr<Quib::AllianceWarsEventData> Event;
};
struct Gacha : Quib::GachaFacade {
  Gacha() : GachaFacade(nullptr) {}
  bool GachaLocked() const override { return IsLocked; }
  bool IsLocked = true;
};

TEST_F(HomeHeaderTest, BackLeadsHomeAfterAWarHasEnded) {
  LoadOnCanvas(R"({ "name": "Back", "Image": {}, "QuibStateFlowComponent": {} })");
  App->Frame();
  auto& services = ServiceFactory::Instance();
  auto wars = services.RegisterSingleton<Quib::AllianceWarsFacade>(Engine::MakeOwned<Wars>());
  auto game = services.Resolve<Quib::QuibStateManager>();
  services.Resolve<Quib::BackButtonFacade>();
  const auto backFrom = [this](const char* state) {
    UIManager::Instance().ChangeState("HOME");
    UIManager::Instance().ChangeState("SHOP");
    UIManager::Instance().ChangeState(state);
    Tap("Back");
    return Now();
  };
  game->RequestStateChange(Quib::GameState::Home);
  EXPECT_EQ(backFrom("CAMPAIGN"), "SHOP ");
  game->RequestStateChange(Quib::GameState::AllianceWars);
  EXPECT_EQ(backFrom("CAMPAIGN"), "HOME ");
  const auto buffs = std::make_shared<Quib::AllianceBuffCache>();
  wars->Event =
      std::make_shared<Quib::AllianceWarsEventData>(Quib::Client::AllianceWarEvaluationResult(), "", buffs, buffs);
  EXPECT_EQ(backFrom("CAMPAIGN"), "SHOP ");

  game->RequestStateChange(Quib::GameState::Home);
  EXPECT_EQ(backFrom("GACHA"), "SHOP ");
  EXPECT_FALSE(services.HasInstance<Quib::GachaFacade>());  // asking where the button leads must not create the facade
  auto gacha = services.RegisterSingleton<Quib::GachaFacade>(Engine::MakeOwned<Gacha>());
  EXPECT_EQ(backFrom("GACHA"), "GACHA ");
  EXPECT_EQ(backFrom("CAMPAIGN"), "SHOP ");
  gacha->IsLocked = false;
  EXPECT_EQ(backFrom("GACHA"), "SHOP ");
  EXPECT_EQ(Problems(), "");
}

// ---- Buttons that enter a state

TEST_F(HomeHeaderTest, AButtonChangesStateUnlessTapsAreBlocked) {
  LoadOnCanvas(
      R"({ "name": "Late", "Image": {}, "QuibChangeStateComponent": { "_state": "SHOP", "_dispatchClick": true } },
    { "name": "AtOnce", "QuibChangeStateComponent": { "_state": "GACHA", "_callExecuteAtEndOfFrame": false } })");
  App->Frame();
  auto& late = Find<Morvent::ChangeStateComponent>("Late");
  late.Execute();
  EXPECT_EQ(Now(), "");
  App->Frame();
  EXPECT_EQ(Now(), "SHOP ");
  Find<Morvent::ChangeStateComponent>("AtOnce").Execute();
  EXPECT_EQ(Now(), "GACHA ");
  UIManager::Instance().ChangeState("SHOP", "sword");  // clicks the button, which must not enter it once more
  App->Frames(2);
  EXPECT_EQ(Now(), "SHOP(sword) ");

  Engine::SceneObject::Create("Guard").Add<Quib::SpamBlocker>();
  App->Frame();
  Quib::SpamBlocker::BlockSpam();
  Find<Morvent::ChangeStateComponent>("AtOnce").Execute();
  late.Execute();
  App->Frame();
  EXPECT_EQ(Now(), "SHOP(sword) ");
}

TEST_F(HomeHeaderTest, AnElementOpensItsScreenAndClosesThePopup) {
  LoadOnCanvas(R"({ "name": "List", "NavigationConfigurerViewModel": {} })");
  App->Frame();
  UIManager::Instance().ChangeState("HOME");
  UIManager::Instance().ChangeState("CHARACTER_LEVEL_UP");
  Find<Quib::NavigationConfigurerViewModel>("List").GetNavigationStrategy().OnElementClick("SHOP", "sword", "list");
  EXPECT_EQ(Now(), "SHOP(sword) ");
}

}  // namespace
