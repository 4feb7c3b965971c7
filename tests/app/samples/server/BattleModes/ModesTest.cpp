// All modes with battles: how the battles end, and which errors can occur.
#include "app/samples/server/Battles.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Dialogs/FailedStarts.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"
#include "tests/support/LostResponses.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct ModesTest : PlayedModes, testing::WithParamInterface<PlayedMode> {
  void SetUp() override {
    PlayedModes::SetUp();
    ModePlayer::Stage = GetParam().Stage;
  }
  bool Fight() {
    GetParam().Prepare(*this);
    return PlayedModes::Fight(GetParam().Name);
  }
  static const std::string& StartCall() {
    const auto& calls = GetParam().Calls;
    return *(std::ranges::find(calls, "/battle/finish") - 1);
  }
  void BeginOnce() {
    GetParam().Prepare(*this);
    _before = Has(GetParam().Price);
    ModePlayer::Begin(GetParam().Name);
  }
  void ExpectOnePayment() {
    EXPECT_TRUE(WaitForResponses());
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
    EXPECT_EQ(Has(GetParam().Price), _before - GetParam().Cost);
  }
  bool IsOver() {  // whether the server has recorded the end of the battle
    return !Server.Player()->Of<Samples::Battles>().Open;
  }

 private:
  int32_t _before = 0;  // the amount of the item that a battle costs
};
INSTANTIATE_TEST_SUITE_P(Of, ModesTest, testing::ValuesIn(FoughtModes),
                         [](const auto& mode) { return mode.param.Name; });

TEST_P(ModesTest, ABattleIsWonLostOrSurrendered) {
  const PlayedMode& mode = GetParam();
  enum Outcome { Won, Lost, Surrendered };
  for (const Outcome outcome : {Won, Lost, Surrendered}) {
    SCOPED_TRACE(outcome);
    ModePlayer::Team = outcome == Lost ? std::vector<std::string>{mode.Loser} : std::vector<std::string>();
    UnseenBattle::Decide = {};
    if (outcome == Surrendered) UnseenBattle::Decide = [](const auto&) { return std::nullopt; };
    const int32_t before = Has(mode.Price);
    ASSERT_TRUE(Fight());
    EXPECT_TRUE(Shows(mode.EndScreen));
    EXPECT_TRUE(UIManagerUtils::IsAtUIState("END_MATCH_*"));  // other code detects the end of a battle by this name
    EXPECT_EQ(End()->IsVictory, outcome == Won);
    EXPECT_EQ(End()->IsSurrender, outcome == Surrendered);
    EXPECT_EQ(!End()->Rewards.empty(), outcome == Won && mode.BringsItems);
    EXPECT_TRUE(IsOver());
    int32_t gained = 0;
    for (const auto& reward : End()->Rewards) gained += reward->ItemId == mode.Price ? reward->Amount : 0;
    EXPECT_EQ(Has(mode.Price), before - mode.Cost + gained);
    EXPECT_TRUE(Leave());
  }
}

TEST_P(ModesTest, AStartWithAnEmptyResponseIsPaidOnce) {
  LoseResponses(Server, StartCall());
  BeginOnce();
  EXPECT_TRUE(App->FramesUntil([this] { return Server.Count(StartCall()) > 0; }));
  ExpectOnePayment();
}

TEST_P(ModesTest, AStartWithoutAResponseIsPaidAtMostOnce) {
  Server.InjectFault(StartCall(), Samples::Fault::Swallowed, 10);
  BeginOnce();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }, 3000));
  ExpectOnePayment();
}

TEST_P(ModesTest, AfterALostResponseToTheResultTheItemsAreReloaded) {
  LoseResponses(Server, "/battle/finish");
  ASSERT_TRUE(Fight());
  EXPECT_TRUE(IsOver());
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  EXPECT_TRUE(Leave());
}

TEST_P(ModesTest, AResultRefusedOnlyAtTheRetryMayHaveCounted) {
  const FailedStarts::RestartsUseless noRestarts;  // some modes would restart the game
  Server.InjectFault("/battle/finish", Samples::Fault::Swallowed);
  Server.Refuse("/battle/finish", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
  ASSERT_TRUE(Fight());
  EXPECT_TRUE(IsOver());
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_P(ModesTest, ARejectedBattleLeadsHomeAndUploadsOneLog) {
  int32_t reportCount = 0;
  const Engine::Callback<void(const ErrorNotificationMessage&)> listener = [&reportCount](const auto&) {
    ++reportCount;
  };
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(listener);
  Server.Refuse("/battle/finish", Client::TECustomErrorType::ERROR_INVALID_BATTLE);
  GetParam().Prepare(*this);
  ModePlayer::Begin(GetParam().Name);
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }, 3000));
  EXPECT_TRUE(App->FramesUntil([this] { return Server.Count("/battle/uploadClientLog") == 1; }));
  EXPECT_TRUE(GoHome());
  EXPECT_EQ(State(), GameState::Home);
  EXPECT_EQ(reportCount, 1);
  ASSERT_TRUE(Fight());
  EXPECT_FALSE(Shows("ERROR"));
  EXPECT_EQ(Server.Count("/battle/uploadClientLog"), 1);
  Morvent::MessageRouter::RemoveListener<ErrorNotificationMessage>(listener);
}

TEST_P(ModesTest, AVictoryInABattleAlreadyCountedAsLostIsRefused) {
  // As if the player had begun another battle on another device.
  UnseenBattle::Begins.Add([this](auto&) { Server.RunAsPlayer(&Samples::CountAsLost); });
  GetParam().Prepare(*this);
  ModePlayer::Begin(GetParam().Name);
  const auto isReported = [] { return CanRead("This battle didn't count. Please fight it again!"); };
  EXPECT_TRUE(App->FramesUntil(isReported, 4000)) << Texts();
}

TEST_P(ModesTest, EachRefusedStartIsExplainedAndCanBeRepeated) {
  const FailedStarts::RestartsUseless noRestarts;  // some modes would restart the game
  GetParam().Prepare(*this);
  Server.Refuse(StartCall(), Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
  Server.Refuse(StartCall(), Client::TECustomErrorType::ERROR_BATTLE_INVALID_PLAYER_STATE);
  for (int32_t refusal = 0; refusal < 2; ++refusal) {
    Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gems", 1); });  // on another device
    CanSee("SET_ATTACKERS") ? Tap("FIGHT") : ModePlayer::Begin(GetParam().Name);
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("ERROR"); }, 3000)) << refusal << Texts();
    ModePlayer::GiveUp();
    Wait(1);
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
    Tap("OK");
    Wait(1);
  }
  CanSee("SET_ATTACKERS") ? Tap("FIGHT") : ModePlayer::Begin(GetParam().Name);
  EXPECT_TRUE(UntilEnd());
}

TEST_P(ModesTest, OtherFailuresDoNotStopABattleThatIsLoading) {
  GetParam().Prepare(*this);
  Server.DelayResponses(StartCall(), 60'000);
  ModePlayer::Begin(GetParam().Name);
  ASSERT_TRUE(WaitInRealTime([] { return Shows("LOADING_01") && LoopbackServer::Withheld::Count > 0; }));
  // In other places their buttons lead home, or restart the game.
  using enum EErrorBehaviour;
  for (const EErrorBehaviour failure : {AmendableError, RaidInvalidBattleDetected, CriticalError, NetworkError}) {
    SCOPED_TRACE(Engine::EnumName(failure));
    std::optional<FailedStarts::RestartsUseless> noRestarts;
    if (failure == CriticalError) noRestarts.emplace();
    Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.Behaviour = failure});
    Wait();
    Tap("OK");
    Wait();
    ASSERT_TRUE(Shows("LOADING_01") && !Shows("ERROR")) << Texts();
  }
  Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.Behaviour = NetworkError});  // each call reports it
  EXPECT_FALSE(Shows("ERROR"));
  Server.ClearFaults();
  ASSERT_TRUE(UntilEnd());
  EXPECT_TRUE(End()->IsVictory);
}

TEST_P(ModesTest, LinksAreIgnoredWhileABattleLoads) {
  GetParam().Prepare(*this);
  Server.DelayResponses(StartCall(), 60'000);
  ModePlayer::Begin(GetParam().Name);
  ASSERT_TRUE(WaitInRealTime([] { return Shows("LOADING_01") && LoopbackServer::Withheld::Count > 0; }));
  DeepLinkManager::Instance().OpenUri("fablorn://bank");
  Wait();
  EXPECT_TRUE(Shows("LOADING_01")) << Texts();
  Server.ClearFaults();
  ASSERT_TRUE(UntilEnd());
  EXPECT_TRUE(End()->IsVictory);
}

TEST_P(ModesTest, AFailedStartIsExplainedDespiteEarlierMessages) {
  GetParam().Prepare(*this);
  std::optional<FailedStarts::RestartsUseless> noRestarts;  // some modes would restart the game
  noRestarts.emplace();
  Server.Refuse(StartCall(), Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION, 2);
  Server.InjectFault(StartCall(), Samples::Fault::Fails, 1000);
  using enum EErrorBehaviour;
  for (const EErrorBehaviour other : {AmendableError, AmendableError, NetworkError}) {
    SCOPED_TRACE(Engine::EnumName(other));
    if (other == NetworkError) noRestarts.reset();
    Server.DelayResponses(StartCall(), 60'000);
    CanSee("SET_ATTACKERS") ? Tap("FIGHT") : ModePlayer::Begin(GetParam().Name);
    ASSERT_TRUE(WaitInRealTime([] { return Shows("LOADING_01") && LoopbackServer::Withheld::Count > 0; }));
    Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.Behaviour = other});
    Wait();
    Tap("OK");
    Server.DelayResponses(StartCall(), 0);
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("ERROR"); }, 3000)) << Texts();
    ModePlayer::GiveUp();
    Wait(1);
    Tap("OK");
    Wait(1);
  }
}

TEST_P(ModesTest, AnImpossibleBattleLeadsHomeDespiteOtherMessages) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TBattleParameters*>(&record);
    if (response && !response->Defenders.empty()) response->Defenders.resize(200, response->Defenders[0]);
  });
  GetParam().Prepare(*this);
  ModePlayer::Begin(GetParam().Name);
  ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }, 3000));
  Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.Behaviour = EErrorBehaviour::AmendableError});
  Wait();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return State() == GameState::Home && !Shows("LOADING_01"); })) << Texts();
}

TEST_P(ModesTest, NewlyEquippedGadgetsCountInTheBattle) {
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  ASSERT_TRUE(App->FramesUntil([gadgets] { return gadgets->IsListGadgetsRequestDone; }));
  GetParam().Prepare(*this);
  size_t worn = 0;
  UnseenBattle::Begins.Add([&worn, this](const Battle::BattleInstance&) {
    const auto world = Server.World();
    const auto& attackers = world->Players.begin()->second.Of<Samples::Battles>().Open->Parameters.Attackers;
    worn = std::ranges::find(attackers, "chief", &Client::TBattleCharacter::Identifier)->Gadgets.size();
  });
  int32_t builtCount = 0;
  Morvent::MessageRouter::AddListener<VadovMaestroInitializationFinishedMessage>(
      [&builtCount](const auto&) { ++builtCount; });
  gadgets->Equip(0, "my_gadget_3", "chief");  // this gadget and the next form a set with a boost and a skill
  gadgets->Equip(1, "my_gadget_6", "chief");
  ASSERT_TRUE(PlayedModes::Fight(GetParam().Name));
  EXPECT_EQ(worn, 2);
  EXPECT_EQ(builtCount, 1);
}

TEST_P(ModesTest, AfterAnyErrorTheNextBattleCanBeWon) {
  FightAfterEachFault(GetParam().Name, GetParam().Calls, [this] { GetParam().Prepare(*this); });
}

}  // namespace
}  // namespace Quib
