// The player's last action before the window was closed must have taken effect at the next start, however long the game
// meant to delay its request.
#include <filesystem>

#include "app/samples/server/Teams.h"
#include "engine/files/Files.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

constexpr int32_t _lastSeconds = 60;  // players wait for two, but a busy machine may need more

struct Action {
  std::string HeldBackBy;  // the file that saves the action when the player leaves the game
  void (*Do)(PlayedGame& game);
  bool (*IsThere)();
};
void PrintTo(const Action& action, std::ostream* out) { *out << action.HeldBackBy; }

void Open(const std::string& state, const Engine::Any& context = {}) {
  Morvent::UIManager::Instance().ChangeState(state, context);
  Hands::Wait();
}
std::string FirstTeam() {
  const auto& teams = The<TeamTabsFacade>()->PlayerTeams();
  return teams.empty() ? "" : teams[0]->Name;
}
GadgetService::Gadget FirstGadget() { return PlayedGame::Service<GadgetService>()->GetPlayerGadgets().at(0); }

const Action _actions[] = {
    {"GadgetService",
     [](PlayedGame&) { PlayedGame::Service<GadgetService>()->Equip(0, FirstGadget()->PlayerItemId, "chief"); },
     [] { return FirstGadget()->EquippedByCharacter == "chief"; }},
    {"DailyGoalsAndQuestsService",
     [](PlayedGame& game) {
       PlayedGame::Service<Quests>()->LoadQuestsIfNotLoadingYet(0, {}, {});
       game.App->FramesUntil([] { return Find("goal_potions") != nullptr; });
       PlayedGame::Service<Quests>()->ClaimQuest(Find("goal_potions"), {});
       game.App->Frames(3);
     },
     [] { return The<InventoryFacade>()->GetItemQuantity("gold") > 5000; }},
    {"CharacterFavoriteStateViewModel",
     [](PlayedGame&) {
       Open("COLLECTION_STATS", std::string("mend"));
       for (const bool hasFocus : {false, true}) Engine::Application::SetFocus(hasFocus);  // visits another app
       Hands::Tap("NoFavorite");
     },
     [] { return The<CollectionFacade>()->IsCharacterFavorite("mend"); }},
    {"TeamTabsFacade",
     [](PlayedGame&) {
       Open("COLLECTION_TEAMS_MANAGE");
       The<TeamTabsFacade>()->ReorderPlayerTeam(The<TeamTabsFacade>()->PlayerTeams().at(1), true);
     },
     [] { return FirstTeam() == "Friends"; }},
    {"InboxViewModel",
     [](PlayedGame&) {
       Open("INBOX");
       Hands::Tap("LookingSwitch");
     },
     [] {
       const auto& own = The<PlayerProfileFacade>()->PlayerProfileData();
       return own && own->IsLookingForAlliance;
     }},
    {"VadovFastForwardViewModel",
     [](PlayedGame& game) {
       ModePlayer::Begin("campaign");
       game.App->FramesUntil([] { return Hands::CanTap("x1"); }, 3000);
       Hands::Tap("x1");
     },
     [] { return The<ClientDataStorage>()->GameConfigDataProvider.GetBattleSpeed() == 1; }},
    {"CollectionFacade", [](PlayedGame&) { The<CollectionFacade>()->DismissManualClaimForCharacter("ember"); },
     [] {
       const std::string dismissed =
           PlayerPrefsPersistenceService::GetString(EPersistentDataKey::DismissedManualClaimCharacters);
       return dismissed.find("ember") != std::string::npos;
     }},
};

// These files also notice that the player leaves, but save at most which badges the player has seen.
const std::set<std::string> _others = {
    "AnalyticsManager", "ChatServiceOnline",          "EventLeaderboardServiceOnline",  "HoldBinding",
    "StatBoostFacade",  "LocalNotificationScheduler", "HomeScreenNotificationBadgeNode"};

struct LastActionsTest : PlayedModes, testing::WithParamInterface<Action> {
  LastActionsTest() { UnseenBattle::IsStageSeen = true; }
  ~LastActionsTest() override { UnseenBattle::IsStageSeen = false; }
  void SetUp() override { Restock(); }
};

TEST_P(LastActionsTest, TheLastActionBeforeClosingIsSaved) {
  constexpr int64_t noon = Midnight + 12 * Hour;
  const Action& action = GetParam();
  ASSERT_TRUE(Begin(noon));
  for (const char* name : {"Foes", "Friends"}) {
    Client::TPlayerTeam team;
    team.Id = team.Name = name;
    team.CharacterIds = {"chief", name == std::string("Foes") ? "mend" : "sage", "", ""};
    const auto saved = Server.Player().Of<Samples::SavedTeams>();
    team.Priority = int8_t(saved->All.size());
    saved->All.push_back(team);
  }
  The<TeamTabsFacade>()->RequestGetTeams();
  WaitForResponses();
  ASSERT_FALSE(action.IsThere());
  action.Do(*this);

  Engine::Application::Quit();  // as the window and SIGTERM do
  EXPECT_EQ(App->Run(_lastSeconds), 0);
  ASSERT_TRUE(Begin(noon));
  WaitForResponses();
  EXPECT_TRUE(App->FramesUntil(action.IsThere, 100));
}
INSTANTIATE_TEST_SUITE_P(Actions, LastActionsTest, testing::ValuesIn(_actions),
                         [](const auto& info) { return info.param.HeldBackBy; });

struct LastRequestTest : PlayedModes {
  static constexpr const char* Path = "/player/profile/addFavoriteCharacter";
  void Send() { The<CollectionFacade>()->UpdateCharacterFavoriteStatus("mend", true); }
  bool HasCountedAfterTheNextStart() {
    Engine::Application::Quit();
    EXPECT_EQ(App->Run(_lastSeconds), 0);
    Start();
    return GoHome() && The<CollectionFacade>()->IsCharacterFavorite("mend");
  }
};

TEST_F(LastRequestTest, TheLastRequestIsSentEvenIfItNeedsANewLogin) {
  Send();
  Server.EndLogins();
  EXPECT_TRUE(HasCountedAfterTheNextStart());
}

TEST_F(LastRequestTest, TheLastRequestIsSentEvenIfItWaitsForARetry) {
  Server.InjectFault(Path, Samples::Fault::Fails);
  Send();
  ASSERT_TRUE(WaitForResponses());
  Play(0.8);  // the retry would follow after a second
  EXPECT_EQ(Server.Count(Path), 1);
  EXPECT_TRUE(HasCountedAfterTheNextStart());
}

// This doesn't find a screen that sends a change only in its OnHide, without any such listener.
TEST(HeldBackTest, EachListenerToLostFocusIsInTheTable) {
  constexpr const char* signs[] = {"OnApplicationLostFocus", "OnApplicationPaused", "::HandleFocus(", "::HandlePause("};
  for (const auto& file : std::filesystem::recursive_directory_iterator("source")) {
    const std::string name = file.path().stem();
    if (file.path().extension() != ".cpp" || _others.contains(name)) continue;
    const std::string code = Engine::Files::ReadText(file.path());
    if (std::ranges::none_of(signs, [&](const char* sign) { return code.find(sign) != std::string::npos; })) continue;
    EXPECT_TRUE(std::ranges::count(_actions, name, &Action::HeldBackBy)) << name;
  }
}

}  // namespace
}  // namespace Quib
