// Popups and links that wait until the player is at home, and don't interrupt a battle.
#include "engine/assets/Scenes.h"
#include "sdk/core/CorePackage.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct WaitingTest : StartedGame {
  std::string Seen;  // the opened states, in order, since it was last cleared

  void Start() {
    StartedGame::Start();
    // The player has enough pieces for Ember. Without this setting the popup that offers her would open first.
    PlayerPrefsPersistenceService::SetString(EPersistentDataKey::DismissedManualClaimCharacters, "ember");
    auto& screens = UIManager::Instance();
    for (const char* popup : {"OFFER", "NEWS", "CALENDAR", "GIFT", "REWARD"}) screens.RegisterState(1, popup);
    screens.OnAfterViewStateChange.Add([this](const auto&, const std::string& next, int32_t layer, const auto&) {
      if (layer < 2 && next != "NONE" && !Seen.ends_with(next + " ")) Seen += next + " ";
    });
  }
  static void Queue(const char* popup, EQueuePriority priority = EQueuePriority::UIState_InterstitialPopup) {
    Locator().Resolve<QueueService>()->Enqueue(std::make_shared<InterstitialPopupQueueCommand>(popup, priority));
  }
  static void Notify(const std::string& event, const std::string& link) {
    Engine::Scenes::Deliver("NotificationNativeBridge", "HandleNativeLocalNotification" + event,
                            R"({ "DeepLink": ")" + link + "\" }");
  }
  std::string StatesWhileClosing(int32_t popups) {
    for (int32_t i = 0; i < popups; ++i) {
      App->Frames(10);
      UIManager::Instance().DisableLayer(1);
    }
    App->Frames(10);
    return std::exchange(Seen, "");
  }
  std::string SeenAfterVisiting(const std::string& state) {
    UIManager::Instance().ChangeState(state);
    App->Frames(10);
    return std::exchange(Seen, "");
  }
};

TEST_F(WaitingTest, PopupsOpenAtHomeOneByOneUpToALimit) {
  Start();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("TERMS_OF_SERVICE_POPUP"); }));
  Queue("OFFER"), Queue("NEWS"), Queue("CALENDAR", EQueuePriority::UIState_LoginCalendar), Queue("GIFT");
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(StatesWhileClosing(5), "HOME CALENDAR OFFER NEWS ");  // at most three open automatically
  EXPECT_EQ(SeenAfterVisiting("DAILY_GOALS"), "DAILY_GOALS ");
  EXPECT_EQ(SeenAfterVisiting("HOME"), "HOME GIFT ");
}

TEST_F(WaitingTest, OnlyTheLastLinkOpensAtHome) {
  Start();
  Kestrix::CorePackage::DeepLinkBroadcaster->NotifyDeeplink("fablorn://goals");
  Notify("Open", "fablorn://achievements");
  ASSERT_TRUE(GoHome());  // leaves the screen that the notification has opened
  EXPECT_EQ(std::exchange(Seen, ""), "HOME ACHIEVEMENTS HOME ");
  Notify("Received", "fablorn://goals");  // the player continues before tapping it
  App->Frames(10);
  EXPECT_EQ(Seen, "");
}

TEST_F(WaitingTest, ALinkReceivedDuringARestartOpensAtHome) {
  for (const auto& [link, screen] : std::map<std::string, std::string>{{"alliance", "ALLIANCES_CONTENT"},
                                                                       {"arena", "ARENA_TOURNAMENT_HUB"},
                                                                       {"gamemodes/campaign", "CAMPAIGN"},
                                                                       {"leaderboards?eventid=race", "LEADERBOARDS"}}) {
    Start();
    ASSERT_TRUE(GoHome());
    Reset();
    App->Frames(5);
    Seen.clear();
    Kestrix::CorePackage::DeepLinkBroadcaster->NotifyDeeplink("fablorn://" + link);
    ASSERT_TRUE(GoHome());
    EXPECT_EQ(std::exchange(Seen, ""), "HOME " + screen + " HOME ");
  }
}

TEST_F(WaitingTest, ALinkToACharacterSelectsIt) {
  Start();
  ASSERT_TRUE(GoHome());
  App->Frames(10);
  Seen.clear();
  Kestrix::CorePackage::DeepLinkBroadcaster->NotifyDeeplink("fablorn://collection/ember");
  App->Frames(10);
  EXPECT_EQ(Seen, "COLLECTION_STATS ");
  const auto selected = Locator().Resolve<CollectionFacade>()->GetSelectedCharacterInfo();
  ASSERT_TRUE(selected);
  EXPECT_EQ(selected->GameItemId(), "ember");
}

TEST_F(WaitingTest, PopupsAndLinksDoNotInterruptABattle) {
  Start();
  ASSERT_TRUE(GoHome());
  App->Frames(10);
  Seen.clear();
  auto game = Locator().Resolve<QuibStateManager>();
  game->RequestStateChange(GameState::Pranking);
  Queue("OFFER"), Queue("NEWS");
  for (const char* place : {"goals", "gamemodes/campaign", "unlock?character=ember"}) {
    Kestrix::CorePackage::DeepLinkBroadcaster->NotifyDeeplink(std::string("fablorn://") + place);
    App->Frames(100);
  }
  EXPECT_EQ(std::exchange(Seen, ""), "VADOV ");
  game->RequestStateChange(GameState::Home);
  App->Frames(200);
  EXPECT_EQ(StatesWhileClosing(2), "HOME OFFER NEWS ");
  Kestrix::CorePackage::DeepLinkBroadcaster->NotifyDeeplink("fablorn://goals");
  EXPECT_EQ(std::exchange(Seen, ""), "DAILY_GOALS ");
}

}  // namespace
}  // namespace Quib
