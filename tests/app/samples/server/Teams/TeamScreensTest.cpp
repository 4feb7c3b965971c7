// The screens of teams: the tabs of the collection, cards, the list for sorting them, name and badge.
#include <random>

#include "app/samples/server/Teams.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "protocol/team_config.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Collection/CustomizeTeam/CustomizeTeamInfoPopupViewModel.h"
#include "source/Features/Collection/ManageTeams/ManageTeamsPopupViewModel.h"
#include "source/Features/Collection/TeamCard/TeamItemViewModel.h"
#include "source/Features/Collection/Teams/CollectionTabsViewModel.h"
#include "source/Features/Collection/Teams/CollectionTeamsViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

struct TeamScreensTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    WaitForResponses();
  }
  static void Open(const char* state) {
    UIManager::Instance().ChangeState(state);
    Wait();
  }
  static void Choose(const std::vector<std::string>& ids) {
    The<TeamTabsFacade>()->BuildCreationContext(nullptr, ECreateTeamSelectionContextType::Create);
    for (int32_t slot = 0; const std::string& id : ids) {
      const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(id);
      The<TeamTabsFacade>()->GetPlayerTeam()->PutCharacterInSlot(slot++, character->GetAttributes());
    }
  }
  void Save(const std::vector<std::string>& ids) {
    Choose(ids);
    The<TeamTabsFacade>()->CreateAndSaveTeam();
    WaitForResponses();
    Wait();
  }
  // Returns the cards of saved teams on a screen, from top to bottom: "Friends 7,210, Foes 1,658, ".
  template <class Screen = TeamSectionViewModel>
  static std::string Cards() {
    std::map<float, std::string, std::greater<>> cards;
    for (const auto* card : Engine::Scenes::FindAll<TeamItemViewModel>()) {
      const bool isSaved = card->IsPlayerTeam && !card->IsEmptyTeam && card->Owner().FindAbove<Screen>();
      if (isSaved) cards[card->Owner().Position().Y] = card->TeamName.Value() + " " + card->TeamMaxPowerValue.Value();
    }
    std::string reported;
    for (const auto& [height, card] : cards) reported += card + ", ";
    return reported;
  }
  static std::string OwnTeams() {
    std::string reported;
    for (const auto& team : The<TeamTabsFacade>()->PlayerTeams()) {
      reported += team->Name + " " + StringUtils::ToUnitPresentationCommaOnly(team->GetTotalPower()) + ", ";
    }
    return reported;
  }
};

TEST_F(TeamScreensTest, EachScreenHasASwitchForTheTeamsGadgets) {
  for (int32_t slot = 0; const char* id : {"my_gadget_2", "my_gadget_3", "my_gadget_5", "my_gadget_6"}) {
    The<GadgetService>()->Equip(slot++, id, "judge");
  }
  WaitForResponses();
  Save({"judge"});
  const auto countBadges = [] {
    return std::ranges::count_if(Engine::Scenes::FindAll<Engine::Image>(), [](const Engine::Image* picture) {
      const auto parent = picture->Owner().Parent();
      return picture->Owner().Name == "Set" && parent && parent->Name == "Gadgets";
    });
  };
  Open("COLLECTION_TEAMS");
  for (const char* next : {"My teams", "My team #1"}) {
    Tap(next);
    Wait();
    const auto shown = countBadges();
    EXPECT_GT(shown, 0) << Texts();
    Tap("Gadgets shown");
    EXPECT_EQ(countBadges(), 0) << next;
    Tap("Gadgets hidden");
    EXPECT_EQ(countBadges(), shown) << next;
  }
  EXPECT_TRUE(CanSee("TEAM_EDITOR"));
}

TEST_F(TeamScreensTest, APresetTeamCanBeSavedAndItsCardStaysCorrect) {
  Open("COLLECTION");
  Tap("Teams");
  Wait();
  Tap("Old hands");
  Wait();
  Tap("The healers");
  Wait();
  EXPECT_TRUE(Shows("TEAM_EDITOR") && The<TeamTabsFacade>()->IsPreviewContext());
  The<TeamTabsFacade>()->CreateAndSaveTeam();  // as the editor does
  WaitForResponses();
  Save({"chief"});
  Open("COLLECTION_TEAMS");
  Tap("My teams");
  Wait();
  EXPECT_TRUE(CanRead("1/3 slots left"));
  EXPECT_EQ(Cards(), OwnTeams());
  EXPECT_TRUE(OwnTeams().starts_with("The healers "));

  Open("TEAM_EDITOR_CUSTOMIZE_POPUP");
  EXPECT_TRUE(CanRead("10/32"));
  auto& input = *Engine::Scenes::FindAll<Engine::TextInput>().at(0);
  input.SetText("");
  input.Type("One   man");
  Wait(0.1f);
  EXPECT_TRUE(CanRead("7/32"));
  const auto cells = Engine::Scenes::FindAll<CustomizeTeamIconViewModel>();
  cells.at(6)->UpdateCurrentBadge();
  EXPECT_EQ(std::ranges::count_if(cells, [](const auto* cell) { return cell->IsSelectedIcon.Value(); }), 1);
  Tap("OK");
  WaitForResponses();
  Wait();
  EXPECT_EQ(Cards(), OwnTeams());
  EXPECT_TRUE(CanRead("One   man"));
  EXPECT_EQ(The<TeamTabsFacade>()->PlayerTeams()[1]->Badge, cells[6]->Icon.Value());

  Tap("Manage");
  Wait();
  Tap("Up", "One   man");
  Wait();
  EXPECT_EQ(Cards<ManageTeamsPopupViewModel>(), OwnTeams());
  EXPECT_TRUE(OwnTeams().starts_with("One   man"));
  Tap("Delete", "The healers");
  Wait();
  Tap("Cancel");
  Wait();
  Tap("Delete", "The healers");
  Wait();
  Tap("Delete");
  WaitForResponses();
  Wait();
  EXPECT_TRUE(Shows("COLLECTION_TEAMS_MANAGE"));
  Tap("Close");
  WaitForResponses();
  Wait();
  EXPECT_EQ(Cards(), OwnTeams());
  EXPECT_EQ(Server.Player().Of<Samples::SavedTeams>()->All.at(0).Priority, int8_t(0));
}

TEST_F(TeamScreensTest, TheOpenScreensTabIsHighlighted) {
  Open("COLLECTION_TEAMS");
  const auto& tabs = *Engine::Scenes::FindAll<CollectionTabsViewModel>().at(0);
  EXPECT_TRUE(tabs.TeamTabSelected && !tabs.ToonTabSelected && tabs.ShowNewBadge);
  for (int32_t turn = 0; turn < 2; ++turn) {
    Tap("Heroes");
    Wait();
    EXPECT_TRUE(CanSee("COLLECTION") && tabs.ToonTabSelected && !tabs.TeamTabSelected) << turn;
    Tap("Teams");
    Wait();
    EXPECT_TRUE(CanSee("COLLECTION_TEAMS") && tabs.TeamTabSelected && !tabs.ToonTabSelected) << turn;
  }
}

TEST_F(TeamScreensTest, ANewTeamNeedsAFreeSlot) {
  Open("COLLECTION_TEAMS");
  Tap("My teams");
  Wait();
  EXPECT_TRUE(CanRead("3/3 slots left") && CanRead("New!"));
  Tap("New team");
  Wait();
  EXPECT_TRUE(Shows("TEAM_EDITOR") && !The<TeamTabsFacade>()->HasNewAvailableSlots());
  Tap("Back");
  Wait();
  EXPECT_TRUE(CanSee("COLLECTION_TEAMS"));
  for (const char* character : {"chief", "mend", "sage"}) Save({character});
  Open("COLLECTION_TEAMS");
  Tap("All slots are taken.");
  Wait();
  EXPECT_TRUE(CanRead("No slots left"));
  Tap("OK");
  Wait();
  EXPECT_TRUE(!CanRead("No slots left") && CanTap("My team #3"));
}

TEST_F(TeamScreensTest, RepeatedSpacesInANameCountAsOne) {
  const auto count = &CustomizeTeamInfoPopupViewModel::CountCharacters;
  const std::pair<const char*, int32_t> names[] = {{"One four", 8}, {"One   four", 8}, {"   ", 0},
                                                   {"", 0},         {"  a  ", 3},      {"\xC3\x84\xF0\x9F\xA6\x89", 2}};
  for (const auto& [name, letters] : names) EXPECT_EQ(count(name), letters) << name;
}

struct RecordedTabs : Kestrix::Analytics::SilentEventApi {
  std::vector<Kestrix::Analytics::UIEvent> Received;
  void TrackUI(const Kestrix::Analytics::UIEvent& event, const Kestrix::Analytics::Parameters&) override {
    if (*event.ScreenId == "COLLECTION_TEAMS") Received.push_back(event);
  }
};

TEST_F(TeamScreensTest, TheFeaturedTeamIsNotListedTwice) {
  Open("COLLECTION_TEAMS");
  EXPECT_TRUE(CanRead("The southern crew"));
  const auto count = [] {
    const auto isFeatured = [](const auto* card) { return card->TeamName.Value() == "The northern guard"; };
    return std::ranges::count_if(Engine::Scenes::FindAll<TeamItemViewModel>(), isFeatured);
  };
  EXPECT_EQ(count(), 1);

  // Its tab has no other team, but must not be empty.
  auto& config = const_cast<LiveOpsTeamsConfig&>(The<TeamTabsFacade>()->LiveOpsTeamsConfig());
  LiveOpsTabData section{Client::TTeamSectionConfig()};
  section.Name = "team_section_regions";
  section.AddTeam(config.FeaturedTeam);
  config.LiveOpsSections = {section};
  Open("HOME");
  Open("COLLECTION_TEAMS");
  EXPECT_EQ(count(), 2);
}

TEST_F(TeamScreensTest, EachOpenedTabIsTrackedOnceWithItsTeams) {
  Save({"chief"});
  RecordedTabs analytics;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi =
      Engine::Ref<Kestrix::Analytics::IAnalyticsEventApi>(analytics);
  Open("COLLECTION_TEAMS");
  for (int32_t tap = 0; tap < 2; ++tap) Tap("My teams");
  ASSERT_EQ(analytics.Received.size(), 2u);
  EXPECT_EQ(*analytics.Received[0].ScreenName, "Theme Teams");
  EXPECT_NE(analytics.Received[0].ScreenContent->find(
                R"([type: "theme_teams", value: ["team_north","team_fair","team_south"]])"),
            std::string::npos);
  EXPECT_EQ(*analytics.Received[1].ScreenName, "My Teams");
  const std::string id = The<TeamTabsFacade>()->PlayerTeams()[0]->Id;
  EXPECT_EQ(*analytics.Received[1].ScreenContent,
            "\n[\n    [type: \"number_of_teams\", value: \"1\"],\n    [type: \"my_teams\", value: [\"" + id +
                "\"]],\n    [type: \"featured_team_id\", value: \"team_north\"],\n    [type: \"available_slots\", "
                "value: \"2\"],\n    [type: \"slots_used\", value: \"1\"]\n]");
}

// Whatever the player taps and whatever fails, the cards must show the game's teams, and those must match the server.
// LIFE=seed, LONG_RUNS=1: 1000 taps.
TEST_F(TeamScreensTest, AfterRandomTapsTheCardsMatchTheServersTeams) {
  std::mt19937 random(getenv("LIFE") ? uint32_t(std::stoi(getenv("LIFE"))) : 1);
  auto any = [&](size_t count) { return size_t(random() % count); };
  std::string story;
  const auto comeBack = [this] {  // a failure may restart the game
    App->Frames(3);
    if (!The<TeamTabsFacade>()) GoHome();
  };
  for (int32_t step = 0; step < (getenv("LONG_RUNS") ? 1000 : 60); ++step) {
    comeBack();
    if (The<TeamTabsFacade>()->PlayerTeams().size() < 2) Save({any(2) ? "chief" : "mend", "sage"});
    if (!Shows("COLLECTION_TEAMS")) Open("COLLECTION_TEAMS");
    for (const char* call : {"/team/save", "/team/delete"}) {
      if (any(6) == 0) Server.InjectFault(call, Fault(any(6)));
    }
    const char* const targets[] = {"My teams", "Manage", "Up",     "Down",  "Delete", "Close",
                                   "Cancel",   "OK",     "Heroes", "Teams", "Regions"};
    const char* target = targets[any(std::size(targets))];
    if (any(10) == 0) {
      PressBackKey();
    } else if (CanTap(target)) {
      Tap(target);
    }
    story += std::string(target) + ", ";
    if (any(4) == 0) {  // switches to another app and back, which sends the changes
      for (const bool hasFocus : {false, true}) Engine::Application::SetFocus(hasFocus);
      story += "away, ";
    }
    if (any(2)) continue;
    WaitForResponses();
    Server.ClearFaults();
    Wait(1);
    for (const char* button : {"OK", "Retry"}) {
      if (CanTap(button)) Tap(button);
    }
    comeBack();
    WaitForResponses();
    Wait();
    ASSERT_FALSE(Shows("BLOCKER_LOADING")) << story;
    const bool isListed = Shows("COLLECTION_TEAMS_MANAGE");
    const bool isOnTab =
        Shows("COLLECTION_TEAMS") && Engine::Scenes::FindAll<TeamSectionViewModel>().at(0)->IsPlayerTab;
    ASSERT_EQ(Cards<ManageTeamsPopupViewModel>(), isListed ? OwnTeams() : "") << story;
    ASSERT_EQ(Cards(), isOnTab ? OwnTeams() : "") << story;
  }
}

}  // namespace
}  // namespace Quib
