// What can be tapped while the game waits for the server.
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct LockedScreenTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  static std::string Open() {  // returns the open views that belong to a lock
    std::string names;
    for (const auto* view : Engine::Scenes::FindAll<Morvent::AbstractView>()) {
      const std::string& name = view->Owner().Name;
      if (name == "Blocker" || name == "Wheel" || name == "Zipplet") names += name + " ";
    }
    return names;
  }
};

TEST_F(LockedScreenTest, OnlyASlowResponseShowsTheLoadingAnimation) {
  SharedGuard lock = UIManagerUtils::Lock(true);
  EXPECT_FALSE(IsHome());  // the blocker covers home
  Wait(0.3f);
  EXPECT_EQ(Open(), "Blocker ");
  Wait(0.3f);
  EXPECT_EQ(Open(), "Blocker Wheel Zipplet ");
  lock = nullptr;
  Wait(0.1f);
  EXPECT_TRUE(IsHome());
  EXPECT_EQ(Open(), "");
}

TEST_F(LockedScreenTest, TheBackKeyWorksWhereverTapsDo) {
  const auto gold = The<GameItemFacade>()->GetModelById("gold");
  Morvent::UIManager::Instance().ChangeState("INFO_REWARDS_POPUP", InfoRewardPopupData{.GameItem = gold});
  Wait();
  for (const bool isLocked : {true, false}) {
    const SharedGuard lock = isLocked ? UIManagerUtils::Lock() : nullptr;
    Wait(0.1f);
    PressBackKey();
    EXPECT_EQ(Shows("INFO_REWARDS_POPUP"), isLocked);
  }
  const SharedGuard lock = UIManagerUtils::Lock();  // messages are above the lock
  UIManagerUtils::MessageBox({.Message = "title_lark"});
  Wait();
  PressBackKey();
  EXPECT_FALSE(CanRead("Lark"));
}

TEST_F(LockedScreenTest, ErrorsCanBeClosedOnALockedScreen) {
  const SharedGuard lock =
      UIManagerUtils::Lock(true);  // belongs to a call that is repeated after the player has tapped OK
  ErrorNotificationMessage message;
  message.Message = "title_lark";
  Morvent::MessageRouter::RaiseMessage(message);
  Wait();
  ASSERT_TRUE(CanRead("OK"));
  Tap("OK");
  Wait();
  EXPECT_FALSE(CanRead("OK"));
}

}  // namespace
}  // namespace Quib
