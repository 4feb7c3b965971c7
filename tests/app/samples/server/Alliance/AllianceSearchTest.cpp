// A player without an alliance finds or founds one, by taps.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "engine/ui/Controls.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/error_codes.h"
#include "protocol/game_models.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/app/samples/server/Alliance/AllianceGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct AllianceSearchTest : AllianceGame {
  void SetUp() override {
    AllianceGame::SetUp();
    The<AllianceFacade>()->OpenAllianceUI();
    Rest();
  }
  static bool IsFree() { return !Shows("BLOCKER") && !Shows("BLOCKER_LOADING"); }
  void TapAndRest(const std::string& target) {
    Tap(target);
    Rest();
  }
  static void Type(const std::string& field, const std::string& text) {
    for (Engine::TextInput* input : Engine::Scenes::FindAll<Engine::TextInput>()) {
      if (input->Owner().Name == field && input->Owner().IsActiveInScene()) {
        input->SetText("");
        input->Type(text);
      }
    }
    Wait(0.1f);
  }
  void Search(const std::string& name) {
    if (!CanTap("Find")) TapAndRest("Search");
    Type("Query", name);
    TapAndRest("Find");
  }
};

// ---- Finding one

TEST_F(AllianceSearchTest, ThePlayerAsksToJoinOneAllianceAndJoinsAnother) {
  Search("lamps");
  TapAndRest("Ask to join");
  Type("Message",
       "Hello! I bring a lamp, some oil, and a long story about a dark night at sea with nobody to talk to.");
  TapAndRest("Send");
  EXPECT_TRUE(CanRead("Sent!")) << Texts();
  TapAndRest("OK");
  EXPECT_TRUE(CanRead("Request sent")) << Texts();
  EXPECT_EQ(Server.World().Of<Samples::Alliances>()->ById.at("Storm Lamps").Requests.back().Message.substr(0, 6),
            "Hello!");

  Search("fox");
  TapAndRest("Join");
  EXPECT_TRUE(Shows("ALLIANCE_CREATED") && CanRead("Foxes") && CanRead("Welcome!")) << Texts();
  TapAndRest("Go to alliance");
  EXPECT_TRUE(CanSee("ALLIANCE_JOINED_ACTIVITIES"));
  EXPECT_EQ(Own(), "Foxes");
  TapAndRest("Back");
  EXPECT_TRUE(IsHome());  // not on the search screen
}

TEST_F(AllianceSearchTest, RecommendationsComeInPagesAndShowSentRequests) {
  EXPECT_TRUE(CanRead("Foxes") && !CanRead("Storm Lamps")) << Texts();
  TapAndRest("Show more");
  Tap("Ask to join");
  Rest();
  TapAndRest("Send");
  TapAndRest("OK");
  EXPECT_TRUE(CanRead("Request sent"));
  TapAndRest("Show more");  // each tap sends a new request
  TapAndRest("Show more");
  EXPECT_TRUE(CanRead("Storm Lamps") && CanRead("Request sent")) << Texts();
}

TEST_F(AllianceSearchTest, EachFailedSearchShowsAMessageAndCanBeRepeated) {
  Search(" ab ");
  EXPECT_TRUE(CanRead("Too short")) << Texts();
  TapAndRest("OK");
  Search("fox");
  Server.InjectFault("/alliance/search", Samples::Fault::Refused);
  Search("lamps");
  EXPECT_TRUE(CanRead("That didn't work")) << Texts();
  TapAndRest("OK");
  EXPECT_TRUE(CanRead("Foxes")) << "the former results must stay: " << Texts();
  Search("zzz");
  EXPECT_TRUE(CanRead("No alliance has that name.")) << Texts();

  Search("fox");
  Server.Refuse("/alliance/join", Client::TECustomErrorType::ERROR_ALLIANCE_IS_FULL);
  TapAndRest("Join");
  EXPECT_TRUE(CanRead("This alliance is full.")) << Texts();
  TapAndRest("OK");
  EXPECT_TRUE(IsFree() && Own().empty());
  TapAndRest("Join");
  EXPECT_EQ(Own(), "Foxes");
}

TEST_F(AllianceSearchTest, AChangedAllianceIsShownWithItsNewData) {
  Search("green");
  Server.World().Of<Samples::Alliances>()->ById.at("Green Star").Facts.Policy = Client::TEAlliancePolicy::INVITE_ONLY;
  TapAndRest("Join");
  EXPECT_TRUE(CanRead("You can't join this alliance right now. Maybe you're already in one?")) << Texts();
  TapAndRest("OK");
  EXPECT_TRUE(CanTap("Ask to join") && !CanRead("Open to all")) << Texts();
}

TEST_F(AllianceSearchTest, ADissolvedAllianceIsRemovedFromTheList) {
  const auto offers = [] { return Kestrix::Pandrel::TargetFinder::Places("Join").size(); };
  const auto tryToJoin = [this] {
    Server.World().Of<Samples::Alliances>()->ById.clear();
    TapAndRest("Join");
    EXPECT_TRUE(CanRead("This alliance no longer exists.")) << Texts();
    TapAndRest("OK");
  };
  const auto all = Server.World().Of<Samples::Alliances>()->ById;
  const size_t recommended = offers();
  tryToJoin();
  EXPECT_EQ(offers(), recommended - 1) << Texts();
  Server.World().Of<Samples::Alliances>()->ById = all;
  Search("green");
  tryToJoin();
  EXPECT_FALSE(CanRead("Green Star") || CanTap("Join")) << Texts();
}

TEST_F(AllianceSearchTest, TheSelectionStaysWhenAnotherAllianceIsRemoved) {
  for (const char* name : {"Green Moon", "Green Sun"}) {
    const auto alliances = Server.World().Of<Samples::Alliances>();
    auto& copy = alliances->ById.emplace(name, alliances->ById.at("Green Star")).first->second;
    copy.Facts.AllianceId = copy.Facts.Name = name;
  }
  Search("green");
  Server.World().Of<Samples::Alliances>()->ById.erase("Green Moon");
  Server.DelayResponses("/alliance/getProfile", 60'000);
  Tap("Join");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); })) << Texts();
  Wait(1);
  Tap("OK");
  Wait(1);
  Tap("Green Sun");
  Server.DelayResponses("/alliance/getProfile", 0);
  ASSERT_TRUE(App->FramesUntil([] { return !CanRead("Green Moon"); }));
  Rest();
  if (CanTap("OK")) TapAndRest("OK");
  TapAndRest("Join");
  EXPECT_EQ(Own(), "Green Sun") << Texts();
}

TEST_F(AllianceSearchTest, ARejectedRequestDoesNotChangeTheButton) {
  Search("lamps");
  TapAndRest("Ask to join");
  Server.InjectFault("/alliance/askToJoin", Samples::Fault::Refused);
  Server.InjectFault("/alliance/getProfile", Samples::Fault::Refused);
  TapAndRest("Send");
  if (CanTap("OK")) TapAndRest("OK");
  EXPECT_TRUE(IsFree() && !Shows("ALLIANCE_REQUEST_TO_JOIN"));
  EXPECT_TRUE(CanTap("Ask to join")) << Texts();
}

// Whatever the player taps, and whatever happens to the connection, the screen isn't blocked and shows the server's
// alliance.
TEST_F(AllianceSearchTest, RandomTapsAndErrorsNeverBlockTheScreen) {
  static const std::vector<std::string> buttons{
      "For you", "World",  "Country",      "Search", "Create", "Find",  "Join",      "Ask to join", "Send",
      "Cancel",  "Switch", "CreateButton", "Close",  "OK",     "Retry", "OnRequest", "Flag",        "Foxes"};
  static constexpr Samples::Fault faults[] = {Samples::Fault::Refused, Samples::Fault::Fails, Samples::Fault::Broken,
                                              Samples::Fault::Garbled};
  static const char* const words[] = {"fox", "lamps", "Owls", "a", "zzz"};
  ForEachLife(1, 30, [this](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    for (int32_t tap = 0; tap < 200; ++tap) {
      if (random() % 15 == 0) Server.InjectFault("/", faults[random() % std::size(faults)]);
      if (random() % 15 == 0) Type(random() % 2 ? "Query" : "Name", words[random() % std::size(words)]);
      story += TapAnything(random, buttons);
      if (random() % 3 == 0) Wait();
      if (!The<AllianceFacade>()) GoHome();                                  // some failures restart the game
      if (IsHome()) UIManager::Instance().ChangeState("ALLIANCES_CONTENT");  // members can open this screen, too
    }
    Server.ClearFaults();
    ASSERT_TRUE(GoHome()) << story << ": " << Texts();
    The<AllianceFacade>()->RequestRefreshedAlliance();
    Rest();
    EXPECT_EQ(Own(), Server.Player()->Of<Samples::Membership>().AllianceId) << story;
    if (Own().empty()) return;
    The<AllianceFacade>()->LeaveDisbandAlliance({});
    Rest();
  });
}

// Each way to find an alliance also has a screen of its own.
TEST_F(AllianceSearchTest, ABarConnectsAllWaysToFindAnAlliance) {
  UIManager::Instance().ChangeState("ALLIANCE_RECOMMENDED");
  Rest();
  EXPECT_TRUE(CanTap("Join") && CanTap("Show more")) << Texts();
  TapAndRest("Search");
  EXPECT_TRUE(CanSee("ALLIANCE_SEARCH") && !CanTap("Show more")) << Texts();
  Search("fox");
  EXPECT_TRUE(CanTap("Join")) << Texts();
  TapAndRest("Create");
  EXPECT_TRUE(CanSee("ALLIANCE_CREATE") && CanRead("Who can join")) << Texts();
  TapAndRest("Search");
  EXPECT_FALSE(CanRead("Foxes"));
  TapAndRest("For you");
  EXPECT_TRUE(CanTap("Show more")) << Texts();
  UIManager::Instance().ChangeState("ALLIANCE_SEARCH");  // as a link does
  Rest();
  EXPECT_FALSE(CanTap("Show more")) << Texts();
}

TEST_F(AllianceSearchTest, TheErrorPopupHasATextForEachFailure) {
  using enum Client::TECustomErrorType;
  struct Case {
    std::optional<Client::TECustomErrorType> Error;
    const char* Words;
  };
  static const Case cases[] = {{ERROR_ALLIANCE_UNAVAILABLE, "This alliance no longer exists."},
                               {ERROR_ALLIANCE_PLAYER_BELOW_MIN_LEVEL, "Your level is too low for this alliance."},
                               {ERROR_ALLIANCE_PLAYER_NOT_FOUND, "This player is no longer in your alliance."},
                               {ERROR_ALLIANCE_INVALID_KICK, "You can't kick this player."},
                               {ERROR_ALLIANCE_INVALID_PERMISSION, "Please try again!"},
                               {std::nullopt, "Please try again!"}};
  for (const Case& error : cases) {
    Morvent::MessageRouter::RaiseMessage(AllianceErrorNotificationMessage{.TECustomErrorType = error.Error});
    Rest();
    EXPECT_TRUE(CanRead(error.Words)) << error.Words << ": " << Texts();
    TapAndRest("OK");
  }
  UIManager::Instance().ChangeState(
      "ALLIANCE_POPUP_REQUEST_CONFIRMATION",
      ActionDialogContext{.DialogueTitleLocKey = "alliance_requests_request_declined",
                          .DialogueMessageLocKey = "alliance_requests_player_already_on_alliance"});
  Rest();
  EXPECT_TRUE(CanRead("This player is already in your alliance.")) << Texts();
  TapAndRest("OK");
  EXPECT_FALSE(Shows("ALLIANCE_POPUP_REQUEST_CONFIRMATION"));
}

// ---- Founding one

struct FoundingTest : AllianceSearchTest {
  void SetUp() override {
    {
      const auto catalogue = Server.World().Of<Samples::Catalogue>();
      // This flag doesn't exist.
      catalogue->Models.AllianceListResponse->AllianceList[0].SourceList.push_back("flag_of_nobody");
    }
    AllianceSearchTest::SetUp();
    TapAndRest("Create");
  }
  Client::TPlayerAlliance AtServer(const std::string& id) {
    return Server.World().Of<Samples::Alliances>()->ById.at(id).Facts;
  }
  static void Slide(const std::string& slider, float value) {
    for (Engine::Slider* candidate : Engine::Scenes::FindAll<Engine::Slider>()) {
      if (candidate->Owner().Name == slider && candidate->Owner().IsActiveInScene()) candidate->SetValue(value);
    }
    Wait(0.1f);
  }
  static bool CanPress(const std::string& button) {
    for (Engine::Button* candidate : Engine::Scenes::FindAll<Engine::Button>()) {
      if (candidate->Owner().Name == button && candidate->Owner().IsActiveInScene()) return candidate->IsInteractable();
    }
    return false;
  }
};

TEST_F(FoundingTest, TheServerGetsTheScreensValuesAndLaterChanges) {
  Type("Name", " Ow ");
  EXPECT_FALSE(CanPress("CreateButton"));
  Type("Name", "<Owls> of the North");
  EXPECT_TRUE(CanPress("CreateButton"));
  Slide("TrophiesSlider", 2.7f);
  EXPECT_TRUE(CanRead("300")) << Texts();
  Slide("LevelSlider", 4);
  TapAndRest("OnRequest");
  EXPECT_TRUE(CanRead("By request"));
  TapAndRest("CreateButton");
  EXPECT_TRUE(CanRead("You've created an alliance!")) << Texts();
  const Client::TPlayerAlliance founded = AtServer(Own());
  // The markup is removed, because it would change the text on other players' screens.
  EXPECT_EQ(founded.Name, "Owls of the North");
  EXPECT_EQ(founded.RequiredTrophies, 300);
  EXPECT_EQ(founded.MinimunEntryLevel, 4);
  EXPECT_EQ(founded.Policy, Client::TEAlliancePolicy::INVITE_ONLY);
  EXPECT_EQ(founded.Source, "flag_anchor");  // the first flag and colour of the catalogue
  EXPECT_EQ(founded.Palette, "palette_blue");

  TapAndRest("Go to alliance");
  The<AllianceFacade>()->OpenEditAllianceUI();
  Rest();
  EXPECT_TRUE(CanRead("300") && CanRead("By request")) << Texts();
  Type("Message",
       "Come in, sit down, and tell us what you have seen on your way, or sleep until the evening. We wake you.");
  TapAndRest("OnRequest");
  TapAndRest("Save");
  EXPECT_FALSE(Shows("ALLIANCE_EDIT_POPUP"));
  EXPECT_EQ(AtServer(Own()).Policy, Client::TEAlliancePolicy::OPEN);
  EXPECT_EQ(AtServer(Own()).RequiredTrophies, 300);
  TapAndRest("Back");
  EXPECT_TRUE(IsHome());  // "Back" doesn't lead to the screen on which the alliance was founded
}

TEST_F(FoundingTest, WithoutEnoughGoldThePlayerIsLedToItAndTheInputIsKept) {
  const auto own = [this](int32_t gold) {
    Server.RunAsPlayer(
        [gold](Samples::ServerCall& call) { Samples::Give(call, "gold", gold - Samples::AmountOf(call, "gold")); });
    The<InventoryFacade>()->UpdatePlayerModels({});
    Rest();
  };
  own(0);
  Type("Name", "Owls");
  TapAndRest("CreateButton");
  ASSERT_TRUE(CanSee("FIND_RESOURCES")) << Texts();
  own(1000);
  PressBackKey();
  Rest();
  TapAndRest("Create");
  EXPECT_TRUE(CanRead("Owls")) << Texts();
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_EDIT_POPUP");
  Rest();
  EXPECT_FALSE(Shows("ALLIANCE_EDIT_POPUP")) << "there is no alliance yet that could be edited";
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_CREATE");  // links open a separate screen for this
  Rest();
  TapAndRest("CreateButton");
  EXPECT_EQ(Own(), "Owls");
}

TEST_F(FoundingTest, ARefusedFoundingCanBeRepeated) {
  Type("Name", "Owls");
  Server.InjectFault("/recipe/processCreateAllianceRecipe", Samples::Fault::Refused);
  TapAndRest("CreateButton");
  if (CanTap("OK")) TapAndRest("OK");
  EXPECT_TRUE(IsFree() && CanPress("CreateButton")) << Texts();
  TapAndRest("CreateButton");
  EXPECT_EQ(Own(), "Owls");
}

}  // namespace
}  // namespace Quib
