// The player's actions on a mission take effect before the server has responded, and match exactly what the server
// gives.
#include <random>

#include "protocol/mission_requests.h"
#include "protocol/player_characters.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Fault;

// Each action is played on the game's mission, and Receive records what the game shows at that
// moment: the items, the player's amounts and a description of the mission. After the responses
// the tests compare these records with the server's amounts and with the mission as it is then.
// The random tests draw from Random, which is seeded for each life, so that a failing life can be
// repeated.
struct MissionActionsTest : ClockedGame {
  std::shared_ptr<IdleMission> Mission;
  std::string Received, ForeseenMission, Story;
  Amounts Foreseen;
  std::mt19937 Random;

  ~MissionActionsTest() override { Mission = nullptr; }
  void SetUp() override { BeginAt(Midnight); }
  void BeginAt(int64_t time) {
    // The old mission is let go before the game it belongs to is replaced.
    Mission = nullptr;
    ASSERT_TRUE(Begin(time));
    TakeMission();
  }
  void TakeMission() {  // some errors restart the game, with a new mission
    const auto mission = [] { return Locator().Resolve<MissionsFacade>()->GetIdleMission(); };
    ASSERT_TRUE(App->FramesUntil([&] { return mission() != nullptr; }));
    // The same mission must not get a second listener, or the drops of one assignment would be
    // recorded twice.
    if (Mission == mission()) return;
    Mission = mission();
    Mission->OnToonsAssignedCallback.Add([this](const auto&, const auto& drops) { Receive(drops); });
  }
  // Records what the game shows before the server has responded.
  void Receive(const IdleMission::Drops& drops) {
    Foreseen = OwnAmounts(Server);
    for (const auto& drop : drops) {
      Received += Engine::Format("{0} {1}, ", drop->ItemId, drop->Amount);
      // The amount is set and not added, so several drops of one item don't count twice.
      Foreseen[drop->ItemId] = Locator().Resolve<InventoryFacade>()->GetItemQuantity(drop->ItemId);
    }
    // A text here also tells the tests that the action was carried out: it stays empty if no
    // callback came.
    ForeseenMission = Describe();
  }
  void Claim() {
    Mission->Claim([this](const auto& drops) { Receive(drops); });
  }
  void QuickClaim() {
    Mission->QuickClaim([this](const auto& drops) { Receive(drops); });
  }
  // Sends characters by their position in the player's list; -1: none.
  void Assign(const std::vector<int32_t>& who) {
    CollectionFacade::Strengths all, chosen;
    Locator().Resolve<CollectionFacade>()->GetUnlockedCharacters(all);
    for (const int32_t i : who) chosen.push_back(i < 0 ? nullptr : all.at(size_t(i)));
    Mission->AssignToons(chosen);
  }
  void Raise(int32_t level) {  // raises all characters, as if on another device
    // The levels are changed behind the game's back. It has to read first its characters and then
    // the mission, since it would otherwise predict rewards with the old levels.
    Server.RunAsPlayer([&](Samples::ServerCall& call) {
      auto& items = call.Player().Of<Samples::Inventory>().Items;
      for (auto& character : items.PlayerCharacterListResponse->PlayerCharacterList) character.Level = level;
    });
    bool isRead = false;
    Service<InventoryService>()->UpdatePlayerModels([&] { isRead = true; });
    EXPECT_TRUE(App->FramesUntil([&] { return isRead; }));
    Evaluate();
  }
  void Evaluate() {
    bool hasResponse = false;
    Mission->Evaluate([&] { hasResponse = true; });
    EXPECT_TRUE(App->FramesUntil([&] { return hasResponse; }));
  }

  std::string Describe() const {
    std::string text =
        Engine::Format("{0} quick, since {1}: ", Mission->QuickClaimCount(), Mission->LastInteractionTimestamp());
    for (const auto& [number, id] : Mission->AssignedToonsIds()) text += Engine::Format("{0} {1}, ", number, id);
    PossibleReward::List rewards;
    // Starts at the current tier, so a changed tier alters the text as well.
    for (int32_t tier = Mission->TierConfig.CurrentTier; tier <= Mission->TierConfig.MaxTier(); ++tier) {
      Mission->GetPossibleRewardsForTierNonAlloc(tier, rewards);
      for (const auto& reward : rewards) text += Engine::Format("{0} {1}-{2}, ", reward.ItemId, reward.Min, reward.Max);
    }
    return text;
  }

  // ---- Random actions

  int32_t Draw(int32_t count) { return int32_t(Random() % uint32_t(count)); }
  void DoAnything() {
    // Half of the draws are claims, a quarter quick claims and a quarter assignments.
    switch (Draw(4)) {
      case 0: {
        // Shuffling five positions and keeping the first one to three never sends a character
        // twice. The player must own at least five.
        std::vector<int32_t> who{0, 1, 2, 3, 4};
        std::ranges::shuffle(who, Random);
        who.resize(size_t(1 + Draw(3)));
        Story += " assign " + std::to_string(who.size());
        return Assign(who);
      }
      case 1:
        Story += " quick";
        return QuickClaim();
      default:
        Story += " claim";
        return Claim();
    }
  }
  void LetTimePass() {
    static constexpr int64_t times[] = {2 * Minute, 3 * Minute, 5 * Hour, 9 * Hour, 4 * Day};
    Sleep(times[Draw(5)]);
    Play(2);  // until the game knows the new time
  }
};

// A server may write an empty text where there is no group.
TEST_F(MissionActionsTest, AnEmptyGroupCountsAsNone) {
  // Applies to each mission response from here on, and leaves groups that are set as they are.
  Server.AlterResponses([](Client::TBase& record) {
    auto* mission = dynamic_cast<Client::TMissionsEvaluateResponse*>(&record);
    if (!mission) return;
    for (auto& [tier, slots] : mission->Config->PossibleRewards) {
      for (auto& [slot, ofSlot] : slots) {
        for (auto& reward : ofSlot.PossibleRewards) {
          if (!reward.ItemGroupId.IsSet()) reward.ItemGroupId = "";
        }
      }
    }
  });
  Assign({0, 1});
  WaitForResponses();
  Evaluate();
  // The assignment has recorded drops too, and only those of the claim may count below.
  Received = "";
  Sleep(9 * Hour);
  Play(2);
  Claim();
  EXPECT_NE(Received.find("gold"), std::string::npos) << Received;
  WaitForResponses();
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(MissionActionsTest, PredictedRewardsMatchTheServers) {
  int32_t claims = 0;
  ForEachLife(6, 300, [&](uint32_t seed) {
    Random.seed(seed);
    // Counted from the server's present time, so each life begins at the same moment as the last
    // one ended or later.
    BeginAt(Server.Time() + Draw(100) * Hour);
    for (int i = 0; i < 12 && !HasFailure(); ++i) {
      LetTimePass();
      if (Draw(6) == 0) Raise(1 + Draw(8));
      Received = ForeseenMission = "";
      DoAnything();
      WaitForResponses();
      EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
      // Nothing was foreseen, for example because a quick claim wasn't carried out. The amounts
      // have been compared already.
      if (ForeseenMission.empty()) continue;
      claims += !Received.empty();
      EXPECT_EQ(Foreseen, ServersAmounts(Server)) << Received;
      // Compared twice: the response to the action must not change what was foreseen, and neither
      // must a mission requested afresh.
      EXPECT_EQ(Describe(), ForeseenMission);
      Evaluate();
      EXPECT_EQ(Describe(), ForeseenMission);
    }
  });
  // Without this the test would also pass if the predictions never contained a reward.
  EXPECT_GT(claims, 20);
}

TEST_F(MissionActionsTest, ActionsAfterARefusedClaimAreUndoneWithIt) {
  Assign({0, 1});
  WaitForResponses();
  Sleep(5 * Hour);
  Play(2);
  const std::string before = Describe();
  const int32_t gold = OwnAmounts(Server).at("gold"), sent = Server.Count("/missions/assignToons");
  Server.Refuse("/missions/claimRewards", TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE);
  Claim();
  EXPECT_GT(OwnAmounts(Server).at("gold"), gold);
  // Sent while the claim is still unanswered, so it builds on a state that the server is about to
  // refuse. Both must be taken back together: the mission returns to two characters and the gold
  // to its old amount.
  Assign({2});
  EXPECT_EQ(Mission->AssignedToonsIds().size(), 1u);
  Play(1);
  EXPECT_EQ(Describe(), before);
  EXPECT_EQ(OwnAmounts(Server).at("gold"), gold);
  EXPECT_EQ(Server.Count("/missions/assignToons"), sent);  // the server never received it
}

TEST_F(MissionActionsTest, AResponseOlderThanAClaimDoesNotRefillTheVault) {
  Assign({0, 1});
  WaitForResponses();
  Sleep(5 * Hour);
  Play(2);
  Server.DelayResponses("/missions/evaluate", 200);
  const int32_t evaluated = Server.Count("/missions/evaluate");
  Mission->Evaluate({});
  // The claim waits until the server has received the request, so that the delayed response
  // describes the vault from before the claim.
  App->FramesUntil([&] { return Server.Count("/missions/evaluate") > evaluated; });
  Claim();
  std::string shown = ForeseenMission;
  // Checked at each update, because a vault that is refilled only for a moment would look right at
  // the end.
  Mission->OnMissionUpdated.Add([&] { EXPECT_EQ(Describe(), shown); });
  WaitForResponses();
  Play(1);
  // One is the request made above, the other is sent by the game itself.
  EXPECT_EQ(Server.Count("/missions/evaluate"), evaluated + 2);
}

TEST_F(MissionActionsTest, ASecondTapCostsNothing) {
  Assign({0});
  WaitForResponses();
  const auto count = [this] { return Server.Count("/missions/quickClaimRewards"); };
  for (int i = 0; i < 3; ++i) {
    QuickClaim();
    QuickClaim();
    WaitForResponses();
  }
  EXPECT_EQ(count(), 3);
  // Three claims cost 30 together, and the second taps nothing. Taking 60 of the remaining 70
  // leaves 10, too few for a fourth.
  EXPECT_EQ(OwnAmounts(Server).at("gems"), 100 - 10 - 20);
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gems", 60); });
  // The game has to learn of the loss first, as it decides by its own amount whether to send the
  // claim.
  Service<InventoryService>()->UpdatePlayerModels({});
  WaitForResponses();
  QuickClaim();  // not enough gems are left
  WaitForResponses();
  EXPECT_EQ(count(), 3);
}

TEST_F(MissionActionsTest, TheMissionIsRequestedUntilItArrives) {
  // The first two requests of the new game fail, and the 12 seconds played below leave it time to
  // ask again.
  Server.InjectFault("/missions/evaluate", Fault::Refused, 2);
  App.reset();
  Mission = nullptr;
  ASSERT_TRUE(Begin(Midnight));
  Play(12);
  EXPECT_TRUE(Locator().Resolve<MissionsFacade>()->GetIdleMission());
}

// A call is refused, late or interrupted, two things happen at once, or the game is killed before the response. Ten
// seconds after the server works again the game must match it, and the vault must work.
TEST_F(MissionActionsTest, TheVaultWorksAgainAfterAnyError) {
  // A call without an answer ends after a second, so it fails within the time played here.
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(2, 300, [&](uint32_t seed) {
    Random.seed(seed);
    BeginAt(Server.Time() + Draw(100) * Hour);
    for (int i = 0; i < 6 && !HasFailure(); ++i) {
      LetTimePass();
      static constexpr const char* paths[] = {"/missions/", "/missions/evaluate", "/missions/claimRewards", "/"};
      const auto fault = Fault(Draw(6));
      const char* path = paths[Draw(4)];
      // One to three calls fail, from those the game can repeat to those where it gives up.
      Server.InjectFault(path, fault, 1 + Draw(3));
      Story = Engine::Format("{0} {1}:", Engine::EnumName(fault), path);
      if (Draw(4) == 0) Mission->MarkAsDirty();
      // The actions follow each other without waiting, so later ones build on predictions that may
      // still fail.
      for (int32_t actions = 1 + Draw(3); actions > 0; --actions) DoAnything();
      if (Draw(4) == 0) {
        // One frame lets the calls start before the game is replaced.
        App->Frame();
        BeginAt(Server.Time());
      }
      Play(Draw(2) * 30, true);
      Server.ClearFaults();
      EXPECT_TRUE(GoHome()) << Story << Texts();
      // The errors may have restarted the game, and the mission held until now would then belong
      // to the old one.
      TakeMission();
      Play(10);
      WaitForResponses();
      EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << Story;
      // An outdated mission is renewed before it is described, because the renewal changes it
      // rightly and would fail the comparison below.
      if (Mission->IsDirty()) Evaluate();  // a new week has begun
      const std::string before = Describe();
      EXPECT_TRUE(Mission->HasUpdatedSeed || !Mission->HasCharacterSelected()) << Story;
      // A fresh answer from the server must change nothing, which shows that the game had already
      // recovered by itself.
      Evaluate();
      EXPECT_EQ(Describe(), before) << Story;
    }
  });
}

}  // namespace
}  // namespace Quib
