// Tests the buttons above all main screens: which are shown, the notifications of other screens, and where they lead.
#include "source/Features/Home/Buttons/ButtonBackCloseViewModel.h"

#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Crates/CrateBadges.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/TestScene.h"

using namespace Quib;
using Morvent::UIManager;

static int32_t _waysUp;
static bool _isBelowMap;
static const ButtonBackCloseViewModel::LevelAbove _map(
    GameState::AllianceWars, [] { return _isBelowMap; }, [] { ++_waysUp; });

struct WaitingBadge : NotificationBadgeNode {
  explicit WaitingBadge(int32_t count) { _ownValue = count; }
};

struct HeaderButtonsTest : testing::Test, TestScene {
  HeaderButtonsTest() {
    Load(R"({ "name": "Header", "ButtonBackCloseViewModel": { "_showNotifications": true,
      "_screensWithoutHome": ["HOME"] } })");
    UIManager& manager = UIManager::Instance();
    for (const char* state : {"HOME", "CAMPAIGN", "SET_DEFENDERS", "SHOP"}) manager.RegisterState(0, state);
    for (const char* state : {"BANK_MANAGER_POPUP", "CRATES_POPUP"}) manager.RegisterState(1, state);
    The<UiFlowFacade>()->Initialize();
    NotificationBadgeManager::Instance().Initialize();
    Show("CAMPAIGN");
    Buttons().OnShow();
  }
  static ButtonBackCloseViewModel& Buttons() { return Find<ButtonBackCloseViewModel>("Header"); }
  void Show(const char* state) {
    UIManager::Instance().ChangeState(state);
    App->Frame();
  }
  void Play(GameState state) {
    The<QuibStateManager>()->RequestStateChange(state);
    App->Frame();
  }
  static std::string Now() {
    std::string now;
    for (const auto& state : UIManager::Instance().CurrentStates()) now += (now.empty() ? "" : " ") + state;
    return now;
  }
};

TEST_F(HeaderButtonsTest, ButtonsCountNotificationsOfOtherScreens) {
  auto& badges = NotificationBadgeManager::Instance();
  const auto count = [&](int32_t elsewhere, int32_t inBanks) {
    badges.Initialize();
    badges.GetNode<RootNotificationBadgeNode>()->AddChild(Engine::MakeOwned<WaitingBadge>(elsewhere));
    badges.GetNode<BankManagerNotificationBadgeNode>()->AddChild(Engine::MakeOwned<WaitingBadge>(inBanks));
    App->Frames(3);  // the header updates by itself once the notifications are counted
    const auto& texts = Buttons().Notification.Value();
    return texts.empty() ? "" : texts[0];
  };
  EXPECT_EQ(count(1, 2), "3");
  Show("BANK_MANAGER_POPUP");
  EXPECT_EQ(count(4, 2), "3+");
  EXPECT_EQ(count(2, 4), "2");
  EXPECT_EQ(count(0, 6), "");
  UIManager::Instance().DisableLayer(1);
  EXPECT_EQ(Buttons().Notification.Value(), std::vector<std::string>{"3+"});
}

TEST_F(HeaderButtonsTest, ButtonsLeadHomeFromEveryGameState) {
  Play(GameState::Home);
  EXPECT_TRUE(Buttons().IsHomeEnabled && Buttons().ActivateClose);
  int32_t leftMission = 0;
  ButtonBackCloseViewModel::OnHomeButtonClickOverride = [&leftMission] { ++leftMission; };
  Buttons().BtnClose();
  EXPECT_EQ(Now(), "CAMPAIGN");
  Buttons().BtnClose();
  App->Frame();
  EXPECT_EQ(Now(), "HOME");
  EXPECT_EQ(leftMission, 1);
  EXPECT_FALSE(Buttons().ActivateClose);

  Play(GameState::Pranking);
  EXPECT_FALSE(Buttons().IsHomeEnabled);
  _isBelowMap = true;
  Play(GameState::AllianceWars);
  EXPECT_EQ(Buttons().HomeIconType, 1);
  Buttons().BtnClose();
  EXPECT_EQ(_waysUp, 1);
  EXPECT_EQ(The<QuibStateManager>()->CurrentState(), GameState::AllianceWars);
  _isBelowMap = false;
  App->Frame();
  EXPECT_EQ(Buttons().HomeIconType, 0);
  Buttons().BtnClose();
  EXPECT_EQ(The<QuibStateManager>()->CurrentState(), GameState::Home);
}

TEST_F(HeaderButtonsTest, TheBackButtonReturnsToTheCrateOfTheDefenders) {
  The<UiFlowFacade>()->SetCrateUiState(UiStateHelper::EndMatch);
  EXPECT_FALSE(Buttons().ActivateLeftDefender);
  Show("SET_DEFENDERS");
  EXPECT_TRUE(Buttons().ActivateLeftDefender);
  EXPECT_FALSE(Buttons().ActivateClose);  // closing would leave the crate without a bank
  Buttons().BtnBackDefender();
  App->Frame();
  EXPECT_EQ(Now(), "CRATES_POPUP");
  // The popup needs it to know where the crate comes from.
  EXPECT_EQ(The<UiFlowFacade>()->CrateUiState(), UiStateHelper::EndMatch);
}
