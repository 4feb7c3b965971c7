// Profiles of other alliances, and joining them, by taps.
#include "app/samples/server/Alliances.h"
#include "engine/device/Bridge.h"
#include "protocol/alliance_membership.h"
#include "source/Features/Alliance/Profile/AllianceNativeShareHelper.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "tests/app/samples/server/Alliance/AllianceGame.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;

struct AllianceProfileTest : AllianceGame {
  void Open(const std::string& alliance) {
    The<InfoButtonFacade>()->ShowAllianceInfoPopup(alliance);
    Rest();
    ASSERT_TRUE(Shows("ALLIANCE_PROFILE_POPUP"));
  }
};

TEST_F(AllianceProfileTest, TheButtonSaysWhyThePlayerCannotJoin) {
  const std::pair<const char*, const char*> cases[] = {{"Foxes", "Join"},
                                                       {"North Wind", "Full"},
                                                       {"Storm Lamps", "Ask to join"},
                                                       {"Iron Larks", "Level too low"},
                                                       {"The Anchor", "Too few trophies"},
                                                       {"Nobody", "This alliance can't be found."}};
  for (const auto& [alliance, button] : cases) {
    Open(alliance);
    EXPECT_TRUE(CanRead(button)) << alliance << ": " << Texts();
    for (const char* choice : {"OK", "Close"}) {  // closes the message, if there is one, and the profile
      if (CanTap(choice)) Tap(choice);
      Wait();
    }
  }
}

TEST_F(AllianceProfileTest, AnAllianceWithoutARankShowsADash) {
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* profile = dynamic_cast<Client::TGetAllianceProfileResponse*>(&record)) profile->SharedAlliance->Rank = {};
  });
  Open("Foxes");
  EXPECT_TRUE(Texts().find("Rank | - |") != std::string::npos) << Texts();
}

TEST_F(AllianceProfileTest, ARefusedPlayerReadsWhyAndCanTryAgain) {
  const auto joins = [this](const char* call, const std::string& alliance) {
    const std::string before = Own();
    Open(alliance);
    for (const auto& [reason, words] : {std::pair(TECustomErrorType::ERROR_ALLIANCE_IS_FULL, "This alliance is full."),
                                        {TECustomErrorType::ERROR_ALLIANCE_CANNOT_JOIN,
                                         "You can't join this alliance right now. Maybe you're already in one?"}}) {
      Server.Refuse(call, reason);
      Tap("Join");
      Rest();
      if (CanTap("Switch")) Tap("Switch");
      Rest();
      EXPECT_TRUE(CanRead(words) && !Shows("BLOCKER_LOADING") && Own() == before) << Texts();
      Tap("OK");
      Rest();
      ASSERT_TRUE(CanTap("Join")) << Texts();
    }
    Tap("Join");
    Rest();
    if (CanTap("Switch")) Tap("Switch");
    EXPECT_TRUE(WaitInRealTime([] { return Shows("ALLIANCE_CREATED"); }));
    EXPECT_EQ(Own(), alliance);
  };
  joins("/alliance/join", "Foxes");
  joins("/alliance/switch", "Green Star");
}

TEST_F(AllianceProfileTest, DecliningToMoveReturnsToTheProfile) {
  Open("Foxes");
  Tap("Join");
  ASSERT_TRUE(WaitInRealTime([] { return Shows("ALLIANCE_CREATED"); }));
  Open("Green Star");
  Tap("Join");
  Wait();
  Tap("Cancel");
  Rest();
  EXPECT_TRUE(Shows("ALLIANCE_PROFILE_POPUP") && CanRead("Join")) << Texts();
  EXPECT_EQ(Own(), "Foxes");
}

TEST_F(AllianceProfileTest, OnlyTheLastRequestedProfileIsShown) {
  Server.DelayResponses("/alliance/getProfile", 60'000);
  The<InfoButtonFacade>()->ShowAllianceInfoPopup("Foxes");
  Wait();
  The<InfoButtonFacade>()->ShowAllianceInfoPopup("Green Star");
  Wait();
  Server.DelayResponses("/alliance/getProfile", 0);
  Rest();
  EXPECT_TRUE(Texts().find("Green Star") != std::string::npos && Texts().find("Foxes") == std::string::npos) << Texts();
}

TEST_F(AllianceProfileTest, TheRankingScrollsToThePlayersOwnAlliance) {
  const auto name = [](int32_t place) { return "Squad " + std::to_string(place); };
  {
    auto alliances = Server.World().Of<Samples::Alliances>();
    const Samples::Alliance model = alliances->ById.at("Green Star");
    for (int32_t i = 1; i <= 110; ++i) {
      Samples::Alliance& alliance = alliances->ById[name(i)] = model;
      alliance.Facts.AllianceId = alliance.Facts.Name = name(i);
      alliance.Facts.Players[0].Trophies = 1'000'000 - i;
    }
  }
  const auto openRanking = [this] {
    Morvent::UIManager::Instance().DisableLayer(1);
    Wait();
    The<AllianceFacade>()->OpenTopAlliancesPopup();
    Rest();
    Wait(1);
  };
  Wait(5);  // by then the data from the start of the game is outdated
  openRanking();
  EXPECT_TRUE(CanRead("[GS] Squad 1") && !CanRead("[FOX] Foxes")) << Texts();
  Tap("[GS] Squad 4");
  Rest();
  EXPECT_TRUE(Shows("ALLIANCE_PROFILE_POPUP") && CanRead("ID: Squad 4")) << Texts();

  The<AllianceFacade>()->JoinAlliance("Foxes", {}, {});
  Rest();
  openRanking();
  EXPECT_TRUE(CanRead("[FOX] Foxes") && CanRead("114")) << Texts();
  The<AllianceFacade>()->SwitchAlliance("Squad 80", {}, {});
  Rest();
  openRanking();
  // The list scrolls to the player's own alliance.
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("[GS] Squad 80") && !CanRead("[GS] Squad 4"); })) << Texts();
}

// Players can share this link with friends.
TEST_F(AllianceProfileTest, ASharedLinkOpensTheAlliance) {
  The<AllianceFacade>()->JoinAlliance("Foxes", {}, {});
  Rest();
  ASSERT_EQ(Own(), "Foxes");
  Morvent::UIManager::Instance().DisableLayer(1);
  auto& share = Engine::SceneObject::Create("Share").Add<AllianceNativeShareHelper>();
  Engine::Bridge::SetResponse("App.Share", true);  // like a desktop, which can't share: the game copies the text
  share.ShareAlliance();
  share.ShareAlliance();
  Wait();
  EXPECT_TRUE(CanRead("Copied")) << Texts();
  Tap("OK");
  const auto calls = Engine::Bridge::Calls("App.Share");
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_EQ(calls[0].Arguments[0].ToText(), "Join Foxes!");
  const std::string text = calls[0].Arguments[2].ToText();
  DeepLinkManager::Instance().OpenInternalLink(text.substr(text.find("fablorn:")));
  Rest();
  EXPECT_TRUE(Shows("ALLIANCE_PROFILE_POPUP") && CanRead("Your alliance")) << Texts();
}

}  // namespace
}  // namespace Quib
