// Tests the houses of the town: what they show, and what a tap does.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Features/Home/Town/HomeScreenManager.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

static std::string _reported;
static bool _isOpen;

struct NotingHouse : Quib::BaseHomeScreenSlot {
  bool IsUnlocked() override { return _isOpen; }
  void UpdateNotificationBadge() override { _reported += "badge "; }
  void Open() override { _reported += "open "; }
  void Count(int32_t value, bool isMark) { SetSingleNotificationBadgeValue(value, isMark); }
  DESCRIBED(NotingHouse)
};
DESCRIBE(NotingHouse, Quib::BaseHomeScreenSlot);

struct NotingItem : Quib::BaseHomeScreenItem {
  void Initialize() override { _reported += "made "; }
  void OnEnterHomeScreen() override { _reported += "comes "; }
  void OnBeforeLeaveHomeScreen() override { _reported += "leaves "; }
  DESCRIBED(NotingItem)
};
DESCRIBE(NotingItem, Quib::BaseHomeScreenItem);

struct Tutorial : Quib::TutorialFacade {
  bool OnRailsTutorialCompleted() const override { return false; }
  bool IsTutorialCompleted() const override { return false; }
};

struct HousesTest : testing::Test, TestScene {
  HousesTest() {
    _reported.clear();
    _isOpen = true;
    Load(R"({ "name": "Town", "HomeScreenManager": {} }, { "name": "House", "NotingHouse": {}, "BoxCollider": {} },
            { "name": "Model", "NotingItem": {}, "Animator": { "Controller": { "type": "AnimatorController",
              "Parameters": { "lockState": 7, "buttonState": 7 }, "Layers": [{ "Name": "Still", "States": { "Still": {} } }] } } })");
    for (const char* state : {"HOME", "SHOP"}) UIManager::Instance().RegisterState(0, state);
    UIManager::Instance().RegisterState(1, "POPUP");
    UIManager::Instance().RegisterState(2, "OTHER_POPUP");
    UIManager::Instance().RegisterState(8, "LOADING_ZIPPLET");
    App->Frame();
  }
  static NotingHouse& House() { return Find<NotingHouse>("House"); }
  static float Model(const char* parameter) { return Find<Engine::Animator>("Model").Get(parameter); }
  static std::string After(const char* state) {
    UIManager::Instance().ForceState(state);
    return std::exchange(_reported, "");
  }
};

TEST_F(HousesTest, HousesLeaveWhenAnotherScreenOpensAndReturnAfterwards) {
  House().OnModelInstantiated(Object("Model"));
  EXPECT_EQ(After("HOME"), "made comes badge ");
  EXPECT_EQ(After("POPUP"), "leaves ");
  EXPECT_EQ(After("OTHER_POPUP"), "");
  UIManager::Instance().DisableLayer(2);
  EXPECT_EQ(After("SHOP"), "comes badge leaves ");
  EXPECT_EQ(After("OTHER_POPUP"), "");
  UIManager::Instance().DisableLayer(2);
  EXPECT_EQ(After("HOME"), "comes badge ");
  Engine::SceneObject::Create("Second").Add<Quib::HomeScreenManager>();
  App->Frame();
  EXPECT_EQ(After("SHOP"), "leaves ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(HousesTest, TheLoadingAnimationDoesNotCountAsLeavingHome) {
  House().OnModelInstantiated(Object("Model"));
  After("HOME");
  EXPECT_EQ(After("LOADING_ZIPPLET"), "");
  EXPECT_EQ(After("POPUP"), "leaves ");
  UIManager::Instance().DisableLayer(8);
  EXPECT_EQ(_reported, "");
  UIManager::Instance().DisableLayer(1);
  EXPECT_EQ(_reported, "comes badge ");
}

TEST_F(HousesTest, UnlockingIsAnimatedOnlyOnce) {
  _isOpen = false;
  House().OnModelInstantiated(Object("Model"));
  EXPECT_EQ(After("HOME"), "made badge ");  // a closed house shows nothing by itself
  EXPECT_EQ(Model("lockState"), 0);
  _isOpen = true;
  After("SHOP");
  EXPECT_EQ(After("HOME"), "comes badge ");
  EXPECT_EQ(Model("lockState"), 1);
  After("SHOP");
  After("HOME");
  EXPECT_EQ(Model("lockState"), 2);
}

TEST_F(HousesTest, TheFirstTutorialDecidesWhichHousesAreOpen) {
  Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::TutorialFacade>(Engine::MakeOwned<Tutorial>());
  House().OnModelInstantiated(Object("Model"));
  House().ForceLockState(true);
  EXPECT_EQ(After("HOME"), "made badge ");
  EXPECT_EQ(Model("lockState"), 0);
  EXPECT_FALSE(House().SlotLabelActive);
  House().ForceLockState(false);
  EXPECT_EQ(std::exchange(_reported, ""), "comes ");
  EXPECT_EQ(Model("lockState"), 1);
  EXPECT_TRUE(House().SlotLabelActive);
}

TEST_F(HousesTest, ATapNotifiesListenersAndOpensTheHouse) {
  House().OnModelInstantiated(Object("Model"));
  After("HOME");
  House().OnClick.Add([] { _reported += "sound "; });
  House().NotifyFocus();
  EXPECT_EQ(Model("buttonState"), 1);
  House().NotifyClick();
  EXPECT_EQ(_reported, "sound open ");
  EXPECT_EQ(Model("buttonState"), 2);
  App->Frame();
  EXPECT_EQ(Model("buttonState"), 0);
}

TEST_F(HousesTest, TheBadgeCountsUpToThree) {
  const auto shown = [](int32_t value, bool isMark) {
    House().Count(value, isMark);
    return House().NotificationBadgeActive ? House().NotificationBadgeLabel.Value() : "";
  };
  EXPECT_EQ(shown(5, false) + shown(2, false) + shown(5, true) + shown(0, true), "3+2!");
}

}  // namespace
