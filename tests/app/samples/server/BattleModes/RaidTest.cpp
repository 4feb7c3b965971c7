// Raids on the crates of others, and revenge for the player's own.
#include "app/samples/server/Crates.h"
#include "app/samples/server/Raids.h"
#include "engine/files/Files.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/battle_parameters.h"
#include "protocol/competitive_play.h"
#include "protocol/player_models.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateAssignmentQueueCommand.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Features/Crates/IRevengeService.h"
#include "source/Features/Raids/BattleLogFacade.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/Raids/RaidBadges.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBattleConfig.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct RaidTest : PlayedModes {
  static Engine::Ref<MatchMakingFacade> Raids() { return Locator().Resolve<MatchMakingFacade>(); }
  template <class T>
  static Engine::Ref<T> Service() {
    return ServiceLookup();
  }
  template <class T>  // collects these messages until the listener is removed
  static auto Receive(std::vector<T>& received) {
    const Engine::Callback<void(const T&)> listener = [&received](const T& message) { received.push_back(message); };
    Morvent::MessageRouter::AddListener<T>(listener);
    return listener;
  }
};

TEST_F(RaidTest, AWonRaidGivesTrophiesAndTheCrate) {
  const int32_t trophies = Has("trophies");
  ASSERT_TRUE(Fight("raid"));
  EXPECT_EQ(Rewards(), "150 gold ");
  EXPECT_EQ(End()->Trophies, 12);
  EXPECT_EQ(Has("trophies"), trophies + 12);
  EXPECT_TRUE(Locator().Resolve<QueueService>()->QueueContainsCommand<CrateAssignmentQueueCommand>());
}

TEST_F(RaidTest, MissingEnergyForARaidIsOfferedAndRevengesAreFree) {
  Client::TCompetitivePlayConfig rules;
  rules.Id = rules.Name = "battle_config";
  rules.BattleCostItemId = "campaign_energy";
  rules.BattleCostQuantity = 50;
  Locator().Resolve<GameItemFacade>()->AddClientSideGameItem(MakeItem<GIBattleConfig>(rules));
  Locator().Resolve<InventoryFacade>()->GetItem("campaign_energy")->Quantity = 49;
  Morvent::UIManager::Instance().ChangeState("PRIZE_BATTLE");
  for (int32_t i = 0; i < 2; ++i) {  // the list stays below the popup, with all its buttons
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Raid"); }));
    Wait(1);
    Tap("Raid");
    EXPECT_TRUE(App->FramesUntil([] { return Shows("BUY_ENERGY_POPUP"); }));
    Morvent::UIManager::Instance().DisableLayer(1);
  }
  ASSERT_TRUE(GoHome());

  Samples::StealCrate(*Server.Player(), Server.Time());
  const size_t before = Locator().Resolve<InventoryFacade>()->GetItemsByType(EPlayerItemType::Crate).size();
  Service<IRevengeService>()->RequestCratesList();
  ASSERT_TRUE(App->FramesUntil([before] {
    return Locator().Resolve<InventoryFacade>()->GetItemsByType(EPlayerItemType::Crate).size() > before;
  }));
  EXPECT_TRUE(Fight("revenge"));
}

// ---- The list of targets

TEST_F(RaidTest, TargetsAreSearchedOnceWhileTheyAreValid) {
  std::vector<MatchMakingFacade::Result> found;
  Raids()->MatchmakingTargetUpdate.Add([&found](const auto& result) { found.push_back(result); });
  auto search = [&] {
    const size_t before = found.size();
    Raids()->SearchMatch();
    return App->FramesUntil([&] { return found.size() > before; });
  };
  Raids()->SearchMatch();
  ASSERT_TRUE(search());
  ASSERT_EQ(found.back()->EntryList.size(), 2u);
  const MatchmakingEntry& wren = *found.back()->EntryList[1];
  EXPECT_EQ(wren.TimeToOpen, 8 * 3600);  // the time for opening the crate hasn't started
  EXPECT_EQ(wren.CrateOpenCost, 40);
  EXPECT_TRUE(wren.HasMinimunRequirements);  // the player has the chief, who is required for this crate
  ASSERT_TRUE(search());
  EXPECT_EQ(Server.Count("/matchmaking/v1/search"), 1);

  Server.AdvanceTime(6 * 60'000);
  Service<IRevengeService>()->RequestCratesList();  // the game learns the time from any response
  const auto clock = Locator().Resolve<GlobalTimeFacade>();
  ASSERT_TRUE(App->FramesUntil([&] { return clock->ServerTime() > found.back()->Expiration; }));
  ASSERT_TRUE(search());
  EXPECT_EQ(Server.Count("/matchmaking/v1/search"), 2);

  Server.Refuse("/matchmaking/v1/refresh", Client::TECustomErrorType::ERROR_MATCHMAKING_EXCEEDED_REFRESHES);
  Raids()->RefreshMatches();
  ASSERT_TRUE(App->FramesUntil([&] { return !found.back(); }));  // all callers are told about the failure
  EXPECT_TRUE(Shows("ERROR"));
  ASSERT_TRUE(search());
  EXPECT_EQ(Server.Count("/matchmaking/v1/search"), 3);
}

TEST_F(RaidTest, UnavailableTargetsAreRemovedFromTheList) {
  std::vector<ErrorNotificationMessage> errors;
  const auto listener = Receive(errors);
  for (auto [refusal, behaviour] :
       {std::pair(Client::TECustomErrorType::ERROR_RAID_CRATE_ALREADY_OPENED, EErrorBehaviour::BattleCrateNotAvailable),
        {Client::TECustomErrorType::ERROR_RAID_FAIL_TO_FIND_BANK_WITH_CRATE, EErrorBehaviour::CrateAlreadyOpened},
        {Client::TECustomErrorType::ERROR_RAID_NO_BATTLE_ENERGY, EErrorBehaviour::NotEnoughEnergy}}) {
    errors.clear();
    Server.Refuse("/playerraid/v2/startRaid", refusal);
    const int32_t searches = Server.Count("/matchmaking/v1/search");
    ModePlayer::Begin("raid");
    ASSERT_TRUE(App->FramesUntil([&] { return !errors.empty(); }));
    App->Frames(50);
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_EQ(errors[0].Behaviour, behaviour);
    EXPECT_TRUE(App->FramesUntil([&] { return Server.Count("/matchmaking/v1/search") > searches; }));
    EXPECT_FALSE(Shows("LOADING_01"));
    Locator().Resolve<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome());
  }
  Morvent::MessageRouter::RemoveListener<ErrorNotificationMessage>(listener);
}

TEST_F(RaidTest, ABattleWithoutAnIdDoesNotBegin) {
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* battle = dynamic_cast<Client::TBattleParameters*>(&record)) battle->BattleId = "";
  });
  ModePlayer::Begin("raid");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  App->Frames(50);
  EXPECT_EQ(State(), GameState::Home);
  EXPECT_FALSE(Shows("LOADING_01"));
  Server.AlterResponses({});
}

// ---- The player's own crates

TEST_F(RaidTest, ABankIsNotifiedOfATheftAndOfTheRevenge) {
  std::vector<CrateContestStateChangedMessage> reported;
  const auto listener = Receive(reported);
  auto revenge = Service<IRevengeService>();
  auto sendRequest = [&] {
    const int32_t before = Server.Count("/crate/listSharedCrates");
    revenge->RequestCratesList();
    App->FramesUntil([&] { return Server.Count("/crate/listSharedCrates") > before; });
    EXPECT_TRUE(WaitForResponses());
  };
  Samples::StealCrate(*Server.Player(), Server.Time());
  sendRequest();
  EXPECT_TRUE(reported.empty());  // the first list causes no notifications
  BankStolenCrateEntryResult thief;
  revenge->GetBankStolenCrateEntry(BankSlotStatus::Revenge, Server.Player()->Id, "my_bank_1",
                                   [&thief](const auto& result) { thief = result; }, {});
  ASSERT_TRUE(App->FramesUntil([&thief] { return !thief.Name.empty(); }));
  EXPECT_EQ(thief.Name, "Marlow");
  EXPECT_EQ(thief.ThiefDefenders.size(), 1u);

  ASSERT_TRUE(Fight("revenge"));
  ASSERT_TRUE(Leave());
  sendRequest();
  ASSERT_TRUE(App->FramesUntil([&reported] { return !reported.empty(); }));
  EXPECT_EQ(reported[0].LocalBankId, "my_bank_1");
  EXPECT_EQ(reported[0].Crate->OwnerId, Server.Player()->Id);
  EXPECT_EQ(reported[0].Crate->ContestState, ECrateContestState::Safe);
  sendRequest();
  EXPECT_EQ(reported.size(), 1u);
  Morvent::MessageRouter::RemoveListener<CrateContestStateChangedMessage>(listener);

  const auto crates = [] {
    return Locator().Resolve<InventoryFacade>()->GetItemsByType(EPlayerItemType::Crate).size();
  };
  const size_t before = crates();
  Samples::StealCrate(*Server.Player(), Server.Time());
  sendRequest();
  EXPECT_EQ(crates(), before + 1);
  Server.AdvanceTime(61 * 60'000);  // the thief opens the crate, and revenge is no longer possible
  sendRequest();
  EXPECT_EQ(crates(), before);
}

TEST_F(RaidTest, CratesAreRequestedOnceAMinuteButNotDuringBattles) {
  const auto countRequests = [this](int32_t minutes) {
    const int32_t before = Server.Count("/crate/listSharedCrates");
    Play(60 * minutes);
    return Server.Count("/crate/listSharedCrates") - before;
  };
  EXPECT_NEAR(countRequests(5), 5, 1);
  for (const char* mode : {"campaign", "raid"}) {
    SCOPED_TRACE(mode);
    ASSERT_TRUE(Fight(mode));  // and stays at the end screen
    EXPECT_EQ(countRequests(3), 0);
    ASSERT_TRUE(Leave());
    EXPECT_NEAR(countRequests(5), 5, 1);
  }
}

// ---- The log

// Another player has stolen a crate, and the player's log contains the attack.
struct DefenceTest : RaidTest {
  Engine::Ref<BattleLogFacade> Log;

  void SetUp() override {
    RaidTest::SetUp();
    Samples::StealCrate(*Server.Player(), Server.Time());
    Start();
    ASSERT_TRUE(GoHome());
    Log = Locator().Resolve<BattleLogFacade>();
    ASSERT_TRUE(App->FramesUntil([this] { return Log->HasCompetitivePlayDefenseLog(); }));
  }
};

TEST_F(DefenceTest, ADefenceIsRewardedOnce) {
  const auto attack = Log->GetCachedDefenseLogs()[0];
  EXPECT_EQ(attack->AttackerName, "Marlow");
  const auto badge = [] {
    return NotificationBadgeManager::Instance().GetNotificationValue<DefenseLogNotificationBadgeNode>();
  };
  App->Frames(50);
  EXPECT_EQ(badge(), 1);
  std::vector<RewardDropMessage> rewards;
  const auto listener = Receive(rewards);
  const int32_t gold = Has("gold");
  Log->ClaimDefenderReward(attack);
  Log->ClaimDefenderReward(attack);
  ASSERT_TRUE(App->FramesUntil([&rewards] { return !rewards.empty(); }));
  App->Frames(50);
  EXPECT_EQ(rewards.size(), 1u);
  EXPECT_EQ(Has("gold"), gold + 20);
  EXPECT_FALSE(Log->HasCompetitivePlayDefenseLog());
  EXPECT_EQ(badge(), 0);
  Service<IBattleLog>()->UpdateDefenseLogs({});  // too early for another request
  App->Frames(50);
  EXPECT_EQ(Server.Count("/battlelog/listDefenseLogs"), 2);  // one at each start of the game
  Morvent::MessageRouter::RemoveListener<RewardDropMessage>(listener);
}

TEST_F(DefenceTest, ADefenceIsRewardedOnceEvenIfTheLogIsReloaded) {
  Play(130);  // until the log may be requested again
  const int32_t gold = Has("gold"), requests = Server.Count("/battlelog/listDefenseLogs");
  Service<IBattleLog>()->UpdateDefenseLogs({});
  Log->ClaimDefenderReward(Log->GetCachedDefenseLogs()[0]);
  ASSERT_TRUE(App->FramesUntil([&] { return Has("gold") == gold + 20; }));
  App->Frames(50);
  EXPECT_EQ(Server.Count("/battlelog/listDefenseLogs"), requests + 1);
  EXPECT_FALSE(Log->HasCompetitivePlayDefenseLog());
}

TEST_F(DefenceTest, ADefenceIsRewardedOnceEvenIfTheResponseIsLost) {
  const int32_t gold = Has("gold");
  Server.InjectFault("/battlelog/claim", Samples::Fault::Broken);
  Log->ClaimDefenderReward(Log->GetCachedDefenseLogs()[0]);
  EXPECT_TRUE(App->FramesUntil([&] { return Has("gold") == gold + 20; }));
  EXPECT_TRUE(App->FramesUntil([&] { return !Log->HasCompetitivePlayDefenseLog(); }));
}

TEST_F(RaidTest, ARejectedBattlesLogIsUploadedOnce) {
  Server.Refuse("/battle/finish", Client::TECustomErrorType::ERROR_INVALID_BATTLE);
  ASSERT_TRUE(Fight("raid"));
  ASSERT_TRUE(App->FramesUntil([this] { return !Server.Player()->Of<Samples::UploadedLogs>().empty(); }));
  const auto battles = Service<IBattleLog>();
  battles->LogBattle(End()->LastBattle, true, battles->CurrentEndingBattleID);  // a second report of the same battle
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Server.Count("/battle/uploadClientLog"), 1);
  const Engine::Bytes log = Engine::Gunzip(Server.Player()->Of<Samples::UploadedLogs>()[0]);
  const std::string text(log.begin(), log.end());
  EXPECT_TRUE(text.starts_with("Client\nBattleInstanceData log:\n - Seed: ")) << text.substr(0, 200);
  EXPECT_NE(text.find("[BattleStartFlowEvent]"), std::string::npos);
  std::vector<std::string> files;
  for (const auto& file : std::filesystem::directory_iterator(Engine::Device().DataFolder + "/invalid_battle")) {
    files.push_back(file.path().string());
  }
  ASSERT_EQ(files.size(), 1u);
  EXPECT_EQ(Engine::Files::ReadText(files[0]), text);
}

}  // namespace
}  // namespace Quib
