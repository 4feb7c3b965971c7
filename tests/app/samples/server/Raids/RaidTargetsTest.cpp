// The opponents of raids: from home to the selection of the team.
#include "protocol/matchmaking.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

using Samples::Fault;

struct RaidTargetsTest : PlayedModes {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + 30 * Minute)); }
  void Open() {
    Morvent::UIManager::Instance().ChangeState("PRIZE_BATTLE");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Raid") || CanTap("OK"); }));
    Wait(1);
  }
  int32_t Searches() const { return Server.Count("/matchmaking/v1/search"); }
};

TEST_F(RaidTargetsTest, ARaidStartsWithAnOpponentAndATeam) {
  Open();
  for (const char* text : {"Marlow", "Wren", "+12", "+20", "Golden day", "More crates in", "Other rivals (3)"}) {
    EXPECT_TRUE(CanRead(text)) << text << ": " << Texts();
  }
  Tap("Marlow");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("PLAYER_PROFILE"); }));
  Wait();
  EXPECT_TRUE(CanRead("Marlow") && CanRead("Trophies")) << Texts();
  PressBackKey();
  Wait();
  Tap("Which crates?");
  Wait();
  EXPECT_TRUE(Shows("BRAWL_RESTRICTIONS_INFO_POPUP"));
  PressBackKey();
  Wait();
  Tap("Raid");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
  EXPECT_TRUE(CanRead("Marlow"));
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("PRIZE_BATTLE") && CanTap("Raid"));
}

TEST_F(RaidTargetsTest, AMissingPriceIsReportedBeforeTheTeamSelection) {
  const auto priceColor = [] {
    const auto labels = Kestrix::Pandrel::TargetFinder::Labels("50");
    return labels.empty() ? Engine::Color() : labels[0]->Color;
  };
  Open();
  const Engine::Color affordable = priceColor();
  Server.RunAsPlayer(
      [](Samples::ServerCall& call) { Samples::Give(call, "gold", 49 - Samples::AmountOf(call, "gold")); });
  The<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(App->FramesUntil([] { return Has("gold") == 49; }));
  Wait();
  EXPECT_TRUE(priceColor() != affordable);
  Tap("Raid");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("FIND_RESOURCES"); })) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("PRIZE_BATTLE") && CanTap("Raid"); })) << Texts();
}

TEST_F(RaidTargetsTest, OpponentsAreReplacedOnRequestAndWhenTheyExpire) {
  Open();
  for (int32_t left = 2; left >= 0; --left) {
    Tap("Others");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Raid"); }));
    EXPECT_TRUE(CanRead("Other rivals (" + std::to_string(left) + ")")) << Texts();
    EXPECT_EQ(CanRead("Marlow"), left == 0) << "the first opponents must return only after the last ones";
  }
  Tap("Others");
  Wait();
  EXPECT_EQ(Server.Count("/matchmaking/v1/refresh"), 3);

  const int32_t before = Searches();
  Sleep(6 * Minute);
  EXPECT_TRUE(App->FramesUntil([&] { return Searches() == before + 1 && CanTap("Raid"); }));
  Play(10);
  EXPECT_EQ(Searches(), before + 1);
  ASSERT_TRUE(GoHome());
  Sleep(6 * Minute);
  Play(3);
  EXPECT_EQ(Searches(), before + 1) << "no search is needed while the screen is closed";
}

TEST_F(RaidTargetsTest, AFailedSearchCanBeRepeated) {
  Server.InjectFault("/matchmaking/v1/search", Fault::Refused);
  Open();
  Tap("OK");
  Wait(1);
  EXPECT_TRUE(CanRead("Nobody has a crate to win right now.")) << Texts();
  Tap("Others");
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("Raid"); })) << Texts();
}

TEST_F(RaidTargetsTest, ARefreshWhoseResponseIsLostCountsOnce) {
  Open();
  Server.InjectFault("/matchmaking/v1/refresh", Fault::Swallowed);
  Tap("Others");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Raid"); })) << Texts();
  EXPECT_TRUE(CanRead("Other rivals (2)") && !Shows("ERROR")) << Texts();
}

TEST_F(RaidTargetsTest, TheEventsCardDisappearsWithTheEvent) {
  ASSERT_TRUE(Begin(Midnight + 90 * Minute));
  Open();
  EXPECT_TRUE(CanRead("More crates for")) << Texts();
  Sleep(31 * Minute);
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Golden day") && !CanRead("More crates for"); })) << Texts();
  Sleep(22 * Hour);
  Wait(2);
  EXPECT_FALSE(CanRead("Today only") && CanRead("00s")) << Texts();
}

// The screen holds the longest names and the fullest teams; the last opponent is reached by a swipe.
TEST_F(RaidTargetsTest, ManyOpponentsWithLongNamesAndFullTeamsFit) {
  Open();
  auto result = std::make_shared<MatchmakingSearchResult>();
  for (int32_t i = 1; i <= 6; ++i) {
    Client::TMatchmakingEntry record;
    record.Name = "Wilhelmina Mae " + std::to_string(i);
    record.Level = 120;
    record.Trophies = 123'456;
    record.MaxTrophiesAwarded = 125;
    record.CrateIdentifier = "crate_gold";
    for (const char* id : {"chief", "frost", "ember", "wall"}) {
      auto& fighter = record.BattleDefenders.emplace_back();
      fighter.Identifier = id;
      fighter.Power = 45'000;
      fighter.Level = 60;
      fighter.Quality = 5;
      fighter.Evolution = 3;
    }
    result->EntryList.push_back(std::make_shared<MatchmakingEntry>(record));
  }
  The<MatchMakingFacade>()->MatchmakingTargetUpdate.Raise(result);
  Wait(1);
  EXPECT_TRUE(CanRead("Golden day") && !CanRead("Wilhelmina Mae 6")) << Texts();
  for (int32_t i = 0; i < 4; ++i) Swipe({1100, 400}, {100, 400});
  Wait(1);
  EXPECT_TRUE(CanRead("Wilhelmina Mae 6")) << Texts();
}

// Whatever the player taps, and whatever happens to the responses, at the end a raid can begin.
TEST_F(RaidTargetsTest, RandomTapsAndFailedSearchesNeverBlockARaid) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(1, 30, [&](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    for (int32_t tap = 0; tap < 60; ++tap) {
      if (IsHome()) Morvent::UIManager::Instance().ChangeState("PRIZE_BATTLE");
      if (random() % 4 == 0) {
        const char* path = random() % 2 == 0 ? "/matchmaking/v1/search" : "/matchmaking/v1/refresh";
        Server.InjectFault(path, Fault(random() % 6));
      }
      story += TapAnything(random, {"Others", "Raid", "Back", "Which crates?", "Marlow", "Info", "Close", "OK"});
      App->Frames(5 + random() % 40);
    }
    Server.ClearFaults();
    ASSERT_TRUE(WaitInRealTime([] { return Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0; }));
    ASSERT_TRUE(GoHome()) << story;
    Sleep(6 * Minute);
    Open();
    ASSERT_TRUE(CanTap("Raid")) << story << ": " << Texts();
    ASSERT_TRUE(GoHome()) << story;
  });
}

}  // namespace
}  // namespace Quib
