// Rewards that the player claims from letters and for a video. Whatever happens to the call, the game must match the
// server, and no reward may arrive twice.
#include "app/samples/server/Ads.h"
#include "app/samples/server/Mail.h"
#include "source/Features/Ads/AdvertisementFacade.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Inbox/InboxServiceOnline.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/KilledGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Samples::Fault;
using Done = Engine::Callback<void()>;

void ClaimLetter(const std::string& id, const Done& claimed, const Done& failed) {
  PlayedGame::Service<InboxServiceOnline>()->ClaimMessage(id, [claimed](const auto&) { claimed(); }, failed);
}
void ClaimAd(const Done& claimed, const Done& failed) {
  PlayedGame::Locator().Resolve<AdvertisementFacade>()->GetVideoReward(
      AdvertisementManager::HomeScreenTotemExtras(), [claimed](const auto&) { claimed(); },
      [failed](const auto&) { failed(); });
}
void ClaimAll(const Done& claimed, const Done& failed) {
  for (const char* id : {"present", "second_present", "third_present"}) ClaimLetter(id, claimed, failed);
  ClaimAd(claimed, failed);
}

struct ClaimsTest : StartedGame {
  int32_t Claimed = 0, Failed = 0;

  void SetUp() override { Watch(); }
  void Watch() { Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["TOTEM"] = 1; }
};

struct ClaimFault {
  const char* Name;
  const char* Path;
  std::optional<Fault> Kind;  // happens to the first call
  int32_t Failed;             // the number of claims that are reported as failed
  int32_t Gold;               // the gold that arrives in spite of that: the letters contain 70, the video gives 25
};
void PrintTo(const ClaimFault& fault, std::ostream* out) { *out << fault.Name; }
constexpr const char *_letter = "/inbox/claimPlayerInboxMessage", *_video = "/ads/claimPlacement";
constexpr ClaimFault _claimFaults[] = {{"None", _letter, {}, 0, 95},
                                       {"LetterRefused", _letter, Fault::Refused, 1, 25},
                                       {"LetterStalls", _letter, Fault::Silence, 1, 25},
                                       {"LetterCloses", _letter, Fault::Broken, 1, 95},
                                       {"LetterGarbled", _letter, Fault::Garbled, 1, 95},
                                       {"VideoRefused", _video, Fault::Refused, 0, 95},
                                       {"VideoStalls", _video, Fault::Silence, 0, 95},
                                       {"VideoCloses", _video, Fault::Broken, 1, 95},
                                       {"VideoGarbled", _video, Fault::Garbled, 1, 95}};

struct ClaimTable : ClaimsTest, testing::WithParamInterface<ClaimFault> {};

TEST_P(ClaimTable, AfterAnyErrorTheRewardsMatchTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Start();
  ASSERT_TRUE(GoHome());
  const int32_t gold = ServersAmounts(Server).at("gold");
  if (GetParam().Kind) Server.InjectFault(GetParam().Path, *GetParam().Kind);
  ClaimAll([this] { ++Claimed; }, [this] { ++Failed; });
  ASSERT_TRUE(App->FramesUntil([this] { return Claimed + Failed == 4; }, 5000));
  WaitForResponses();
  EXPECT_EQ(Failed, GetParam().Failed);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  EXPECT_EQ(ServersAmounts(Server).at("gold"), gold + GetParam().Gold);
}
INSTANTIATE_TEST_SUITE_P(Claims, ClaimTable, testing::ValuesIn(_claimFaults),
                         [](const auto& info) { return info.param.Name; });

// ---- Killed between a tap and the response

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  game.GoHome();
  ClaimAll({}, {});
  while (true) game.App->Frame();
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

TEST_F(ClaimsTest, AKilledGameLosesNoReward) {
  const int32_t kills = getenv("LONG_RUNS") ? 50 : 4;
  const int32_t gold = ServersAmounts(Server).at("gold");
  for (int32_t kill = 0; kill < kills; ++kill) {
    Server.Player()->Of<Samples::Mail>() = {};
    Watch();
    const int32_t requestCount = Server.Count(_letter);
    KilledGame::PlayAndKill(Folder.Path, Server, useconds_t(20'000 / kills * kill),
                            [&] { return Server.Count(_letter) > requestCount; });
    Start();
    ASSERT_TRUE(GoHome());
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << kill;
    ClaimAll([this] { ++Claimed; }, [this] { ++Failed; });  // claims the remaining rewards
    ASSERT_TRUE(App->FramesUntil([this] { return Claimed + Failed == 4; }, 5000));
    WaitForResponses();
    Claimed = Failed = 0;
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << kill;
    App.reset();
  }
  EXPECT_EQ(ServersAmounts(Server).at("gold"), gold + 95 * kills);
}

}  // namespace
}  // namespace Quib
