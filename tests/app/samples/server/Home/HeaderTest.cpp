// The buttons at the top of all main screens: home, with the number of notifications, and back.
#include "engine/assets/Scenes.h"
#include "source/Features/Home/Buttons/ButtonBackCloseViewModel.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct HeaderTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  void Open(const char* state) {
    UIManager::Instance().ChangeState(state);
    Wait();
  }
};

TEST_F(HeaderTest, TheHomeButtonLeadsHomeFromAnyScreen) {
  EXPECT_FALSE(CanTap("Home"));
  Open("ACHIEVEMENTS");
  EXPECT_TRUE(CanRead("3+"));
  Tap("Home");
  EXPECT_TRUE(GoHome());
}

TEST_F(HeaderTest, HomeHasNoBackButtonWhileTheStoreIsOffered) {
  The<StoreLinkFacade>()->LinkToStore(EStoreElement::SpecialOffer, 0);
  Wait();
  ASSERT_TRUE(Shows("HOME") && Shows("INSUFFICIENT_GEMS")) << Texts();
  const auto headers = Engine::Scenes::FindAll<ButtonBackCloseViewModel>();
  ASSERT_FALSE(headers.empty());
  for (const auto* header : headers) EXPECT_FALSE(header->ActivateLeftDefender);
}

// A player who lacks something and agrees to visit the store must return to the same screen.
TEST_F(HeaderTest, TheBackButtonReturnsFromTheStore) {
  Open("ACHIEVEMENTS");
  const auto store = The<StoreLinkFacade>();
  store->LinkToStore(EStoreElement::SpecialOffer, 0);
  store->ConfirmSession();
  Wait();
  EXPECT_FALSE(Shows("ACHIEVEMENTS"));
  Tap("Back");
  Wait();
  EXPECT_TRUE(Shows("ACHIEVEMENTS"));
}

}  // namespace
}  // namespace Quib
