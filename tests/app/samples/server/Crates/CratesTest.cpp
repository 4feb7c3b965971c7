// A crate from its delivery until it is opened, and the crates for stars. The server refuses each step once: then
// nothing may have changed, and the next tap must work.
#include "app/samples/server/Crates.h"

#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "engine/core/Time.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/CrateInjectionFacade.h"
#include "source/Features/Crates/CrateOffer.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using enum Client::TECustomErrorType;
using Samples::Fault;

// Checks the rules of crates through the facades, without tapping on the screens: a call starts a
// request, FinishRequests lets the response in, and then the game's state, and in places the
// server's, is compared. The game changes some things before the response comes, so a refusal has
// to take them back, while a lost response must count as done. The later tests cover deliveries
// that fail or come late, changes made on another device, the crates for stars and the crate
// events. Time moves on the server and reaches the game with the next response.
constexpr int64_t _minute = 60'000;

struct CratesTest : StartedGame {
  // These references are filled after Start, because the services belong to the running game. A
  // test that starts the game again must look up those that it goes on using.
  Engine::Ref<CrateFacade> Crates;
  Engine::Ref<DeliverySystemFacade> Deliveries;
  Engine::Ref<InventoryFacade> Inventory;
  Engine::Ref<GadgetService> Gadgets;
  std::shared_ptr<BankDataInfo> Bank;
  std::vector<bool> Opened;  // the results that the screens received

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    // The type on the left decides which service the lookup returns.
    Crates = ServiceLookup();
    Deliveries = ServiceLookup();
    Inventory = ServiceLookup();
    Gadgets = ServiceLookup();
    const Engine::Ref<BankFacade> banks = ServiceLookup();
    Bank = banks->GetSelectedBank();
    ASSERT_TRUE(Bank);
    Crates->OnCrateOpened.Add([this](bool isOpened) { Opened.push_back(isOpened); });
  }
  // The second wait is for requests that going home has started. Without it they might still be
  // under way when a test compares the state.
  void FinishRequests() {  // also closes error messages
    WaitForResponses();
    EXPECT_TRUE(GoHome());
    WaitForResponses();
  }
  // The pause surrounds the jump of the clock, as if the player had put the device away. The
  // update afterwards brings the new time to the game.
  void Sleep(int64_t milliseconds) {  // the game learns the time from any response
    Engine::Application::SetPause(true);
    Server.AdvanceTime(milliseconds);
    Engine::Application::SetPause(false);
    Inventory->UpdateSharedModels({});
    FinishRequests();
  }
  bool HasCrate(const std::string& id) { return Crates->GetPlayerCrateByPlayerItemId(id) != nullptr; }
  // The order matters to a test that compares the bank's list of defenders: first chief, then
  // judge.
  BankDataInfo::Defenders Defenders() {
    const Engine::Ref<CharacterFacade> characters = ServiceLookup();
    return {characters->GetCharacterByGameItemId("chief")->GetPlayerAttributes(),
            characters->GetCharacterByGameItemId("judge")->GetPlayerAttributes()};
  }
  // Needs the crate to exist, as the lookup is dereferenced. The crate goes through the game's own
  // request, so its defenders are blocked too.
  void PutInBank(const std::string& id) {
    Bank->AssignCrate(*Crates->GetPlayerCrateByPlayerItemId(id), Defenders());
    FinishRequests();
    ASSERT_EQ(Bank->Status(), BankSlotStatus::Busy);
  }
};

TEST_F(CratesTest, ADeliveredCrateIsDefendedUntilItOpens) {
  EXPECT_EQ(Bank->Name(), "Bank 1");
  const auto crate = Deliveries->FirstCrate();
  ASSERT_TRUE(crate);
  EXPECT_EQ(crate->PlayerItemId(), "crate_1");
  EXPECT_EQ(crate->CostToOpen(), 5);
  Crates->NewCrate = crate;
  // A bank marked as robbed shows whether a refused assignment restores the earlier state: it must
  // offer revenge again instead of looking empty.
  Bank->PlayerItem()->HadCrateStolen = true;

  Server.Refuse("/crate/v1/assignSharedCrate", ERROR_ASSIGN_CRATE_NOT_FOUND);
  Bank->AssignCrate(*crate, Defenders());
  EXPECT_NE(Deliveries->FirstCrate(), crate);  // the crate is being moved to the bank
  FinishRequests();
  // The new crate is forgotten only after the server has agreed. Until then it must stay available
  // for another attempt.
  EXPECT_EQ(Crates->NewCrate, crate);
  EXPECT_EQ(Deliveries->FirstCrate(), crate);
  EXPECT_EQ(Bank->Status(), BankSlotStatus::Lost);
  EXPECT_EQ(CrateOffer::Of(*Bank), CrateOffer{ECrateOffer::Revenge});
  EXPECT_FALSE(Gadgets->IsBlockedToon("chief"));

  Bank->AssignCrate(*crate, Defenders());
  FinishRequests();
  EXPECT_FALSE(Crates->NewCrate);
  EXPECT_EQ(Deliveries->FirstCrate()->PlayerItemId(), "crate_2");
  EXPECT_EQ(Bank->GetCrate(), crate);
  EXPECT_EQ(Bank->Status(), BankSlotStatus::Busy);
  EXPECT_EQ(Bank->GetDefendersPlayerItemId(), (std::vector<std::string>{"chief", "judge"}));
  EXPECT_EQ(Bank->GetDefendersAttribs().size(), 2u);
  EXPECT_TRUE(Gadgets->IsBlockedToon("chief"));
  // The block must exist on both sides: the game uses its own to refuse a change early, and the
  // server decides with its own.
  EXPECT_TRUE(Server.Player()->Of<Samples::PlayerGadgets>().Blocked.contains("judge"));

  Sleep(30 * _minute);
  EXPECT_NEAR(crate->TimeToOpenInSeconds(), 30 * 60, 60);
  EXPECT_EQ(crate->CostToOpen(), 3);  // half of the time, half of the price
  EXPECT_EQ(CrateOffer::Of(*Bank), (CrateOffer{ECrateOffer::OpenForGems, 3, crate->TimeToOpenInSeconds()}));
  // The result only says that a request was sent. Whether the crate has opened is reported later
  // through OnCrateOpened, here with false because 30 minutes are still missing.
  EXPECT_TRUE(crate->OpenCrate(false));
  EXPECT_FALSE(crate->OpenCrate(false));  // a second tap
  FinishRequests();                       // the server says that it isn't ready
  EXPECT_TRUE(HasCrate("crate_1"));
  EXPECT_EQ(Opened, std::vector<bool>{false});

  Sleep(31 * _minute);
  EXPECT_EQ(CrateOffer::Of(*Bank), CrateOffer{ECrateOffer::Open});
  const int32_t gold = Inventory->Currency.Gold;
  EXPECT_TRUE(crate->OpenCrate(false));
  FinishRequests();
  // One entry for each request that was sent. The second tap above sent none and therefore added
  // none.
  EXPECT_EQ(Opened, (std::vector<bool>{false, true}));
  EXPECT_FALSE(HasCrate("crate_1"));
  EXPECT_EQ(Inventory->Currency.Gold, gold + 100);
  EXPECT_EQ(Bank->Status(), BankSlotStatus::Available);
  EXPECT_FALSE(Gadgets->IsBlockedToon("chief"));
}

// While a character defends a crate, the server refuses changes of its gadgets.
TEST_F(CratesTest, ANewGadgetIsSentBeforeItsCharacterDefendsACrate) {
  // Equipping needs the list of the player's gadgets, which is loaded after the start.
  ASSERT_TRUE(App->FramesUntil([&] { return Gadgets->IsListGadgetsRequestDone; }));
  Gadgets->Equip(0, "my_gadget_1", "chief");
  PutInBank("crate_1");
  // Twelve seconds exceed the ten after which a change is sent by itself. If the gadget hadn't
  // been sent before the assignment, it would go out now, be refused and raise the error.
  Play(12);  // changes are sent automatically after ten seconds
  WaitForResponses();
  EXPECT_FALSE(Shows("ERROR"));
  EXPECT_FALSE(Gadgets->HasNoGadgetsEquipped("chief"));
}

TEST_F(CratesTest, GemsOpenACrateAtOnceAndMissingOnesAreOffered) {
  PutInBank("crate_2");
  const auto crate = Bank->GetCrate();
  const int32_t gems = Inventory->Currency.Gem;
  // Only the game's own number is lowered, to one below the price of 5. The call must then stop
  // before any request and offer to find more gems instead.
  Inventory->Currency.Gem = 4;
  EXPECT_FALSE(crate->OpenCrate(true));
  EXPECT_TRUE(Shows("FIND_RESOURCES"));
  Morvent::UIManager::Instance().DisableLayer(2);
  // The real number is restored because the game compares it with the price before it sends
  // anything.
  Inventory->Currency.Gem = gems;

  Server.Refuse("/recipe/processInstantOpenCrateRecipe", ERROR_RECIPE_PRODUCE_RESULTS);
  // On the first pass the refused request must leave all gems and the crate. On the second 5 gems
  // and the crate are gone.
  for (int32_t left : {gems, gems - 5}) {
    EXPECT_TRUE(crate->OpenCrate(true));
    FinishRequests();
    EXPECT_EQ(Inventory->Currency.Gem, left);
    EXPECT_EQ(HasCrate("crate_2"), left == gems);
  }
  EXPECT_EQ(Bank->Status(), BankSlotStatus::Available);
}

// It may become ready while the question about the price is open.
TEST_F(CratesTest, ACrateThatIsReadyByNowIsFree) {
  PutInBank("crate_1");
  const auto crate = Bank->GetCrate();
  const int32_t gems = Inventory->Currency.Gem;
  Sleep(61 * _minute);
  // The argument asks to pay with gems, but after 61 minutes the hour is over. The crate must open
  // by the free way, with the number of gems unchanged.
  EXPECT_TRUE(crate->OpenCrate(true));
  FinishRequests();
  EXPECT_FALSE(HasCrate("crate_1"));
  EXPECT_EQ(Inventory->Currency.Gem, gems);
}

TEST_F(CratesTest, ADiscardedCrateMakesRoomForTheNextOne) {
  Crates->NewCrate = Deliveries->FirstCrate();
  Server.Refuse("/crate/v1/discardSharedCrate", ERROR_ASSIGN_CRATE_NOT_FOUND);
  for (bool isThere : {true, false}) {
    Crates->DiscardCrate("crate_1", false);
    FinishRequests();
    EXPECT_EQ(HasCrate("crate_1"), isThere);
    EXPECT_EQ(Crates->NewCrate != nullptr, isThere);
    EXPECT_EQ(Deliveries->FirstCrate()->PlayerItemId() == "crate_1", isThere);
  }
  // The emptied slot gets its next crate an hour after the discard. The tolerance of a minute
  // covers the time that passes while the requests run.
  EXPECT_NEAR(Deliveries->NextDeliveryTimeInSeconds(), 3600, 60);

  const std::string deliver = "/crate/v1/handleDeliveries";
  Play(20);
  // Nothing is due for an hour, so twenty seconds of play must not cause a single request.
  EXPECT_EQ(Server.Count(deliver), 0);
  Server.InjectFault(deliver, Fault::Refused);
  Sleep(61 * _minute);
  const auto crates = [this] { return Inventory->GetItemsByType(EPlayerItemType::Crate).size(); };
  EXPECT_EQ(crates(), 2u);
  EXPECT_TRUE(App->FramesUntil([&] { return crates() == 3; }, 5000));
  // The player starts with three crates and has two after the discard. The first request for the
  // delivery is refused and the second brings the third crate, which makes two requests.
  EXPECT_EQ(Server.Count(deliver), 2);
}

// The server may have postponed the delivery without saying so. The game asks again when it receives new data about the
// slots.
TEST_F(CratesTest, ALateDeliveryIsRequestedRarelyAndNeverLost) {
  Crates->DiscardCrate("crate_1", false);
  FinishRequests();
  const int64_t time = Server.Time() + 61 * _minute;
  {
    auto world = Server.World();
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    for (auto& slot : items.PlayerDeliverySlotListResponse->PlayerDeliverySlotList) {
      // The server now delivers half a minute after the 61 minutes slept below, while the game
      // still believes in the earlier time.
      if (slot.StoredCrate.empty()) slot.NextDeliveryTime = time + _minute / 2;
    }
  }
  Sleep(61 * _minute);
  const std::string deliver = "/crate/v1/handleDeliveries";
  EXPECT_TRUE(App->FramesUntil([&] { return Server.Count(deliver) == 1; }, 5000));
  Play(200);
  // The early request brings nothing, and without new data about the slots the game must not
  // repeat it during 200 seconds of play.
  EXPECT_EQ(Server.Count(deliver), 1);
  Server.AdvanceTime(5 * _minute);
  Inventory->UpdatePlayerModels({});
  WaitForResponses();
  // Both the delivery and the list of crates after it fail once. The crate must still arrive, so
  // each step has to be repeated by the game.
  Server.InjectFault(deliver, Fault::Broken);
  Server.InjectFault("/sharedmodel/listSharedModels", Fault::Refused);
  EXPECT_TRUE(App->FramesUntil([&] { return Inventory->GetItemsByType(EPlayerItemType::Crate).size() == 3; }, 5000));
}

TEST_F(CratesTest, ADeliveryMissingInAResponseIsRequestedAgain) {
  for (const char* id : {"crate_1", "crate_2"}) Crates->DiscardCrate(id, false);
  FinishRequests();
  // Changes the first empty slot on the server. The result of the search is dereferenced, so at
  // least one slot must be empty.
  const auto putOffOne = [this](int64_t time) {  // without notifying the game
    auto world = Server.World();
    auto& slots = world->Players.begin()->second.Of<Samples::Inventory>().Items.PlayerDeliverySlotListResponse;
    std::ranges::find(slots->PlayerDeliverySlotList, "", &Client::TPlayerDeliverySlot::StoredCrate)->NextDeliveryTime =
        time;
  };
  const auto arrive = [this](size_t count) {
    return App->FramesUntil([&] { return Inventory->GetItemsByType(EPlayerItemType::Crate).size() == count; }, 5000);
  };
  putOffOne(Server.Time() + 1000 * _minute);
  Sleep(61 * _minute);
  // Of three crates one was left, and only the slot that wasn't put off has delivered: one and one
  // make two.
  ASSERT_TRUE(arrive(2));
  // Time 0 has long passed, so the remaining slot is due at once. The game must find that out
  // without being told.
  putOffOne(0);
  EXPECT_TRUE(arrive(3));
}

TEST_F(CratesTest, FailedDeliveriesAreRequestedOnceAMinute) {
  Crates->DiscardCrate("crate_1", false);
  FinishRequests();
  const std::string deliver = "/crate/v1/handleDeliveries";
  // A thousand failures are more than the test can use up, so the requests fail until ClearFaults.
  Server.InjectFault(deliver, Fault::Fails, 1000);
  Sleep(61 * _minute);
  Play(200);
  // The first request goes out when the delivery is due, the next ones a minute apart. In 200
  // seconds that makes four at most, at about 0, 60, 120 and 180 seconds, or three if the first is
  // a little late.
  EXPECT_GE(Server.Count(deliver), 3);
  EXPECT_LE(Server.Count(deliver), 4);
  Server.ClearFaults();
  EXPECT_TRUE(App->FramesUntil([&] { return Inventory->GetItemsByType(EPlayerItemType::Crate).size() == 3; }, 5000));
}

TEST_F(CratesTest, ADeliveryDueBeforeTheStartIsRequestedAtOnce) {
  for (const char* id : {"crate_1", "crate_2"}) {
    Crates->DiscardCrate(id, false);
    FinishRequests();
    // When the game starts again, the first slot has waited 62 minutes and the second 31. Only the
    // first is past its hour, so one delivery joins the one crate left.
    Server.AdvanceTime(31 * _minute);
  }
  Start();
  ASSERT_TRUE(GoHome());
  Inventory = ServiceLookup();
  // The limit of 1500 frames is much smaller than in the other tests, because the game should ask
  // right after the start and not at some later check.
  EXPECT_TRUE(App->FramesUntil([&] { return Inventory->GetItemsByType(EPlayerItemType::Crate).size() == 2; }, 1500));
}

// The server has executed the step although its response was lost. A second tap must not send another request.
TEST_F(CratesTest, AStepWhoseResponseIsLostStillCounts) {
  const std::string assign = "/crate/v1/assignSharedCrate", discard = "/crate/v1/discardSharedCrate";
  // The two garbled responses are meant for the assignment and the discard, and the one below for
  // the opening between them.
  Server.InjectFault("/crate/", Fault::Garbled, 2);
  Server.InjectFault("/recipe/", Fault::Garbled);
  Crates->NewCrate = Deliveries->FirstCrate();
  // The second pass dereferences NewCrate again. That works because the crate is forgotten only
  // when the first request has ended.
  for (int32_t tap = 0; tap < 2; ++tap) Bank->AssignCrate(*Crates->NewCrate, Defenders());
  WaitForResponses();
  EXPECT_EQ(Server.Count(assign), 1);
  EXPECT_EQ(Bank->Status(), BankSlotStatus::Busy);
  EXPECT_FALSE(Crates->NewCrate);
  // The list of blocked characters may follow in a later response, so it gets some more frames.
  EXPECT_TRUE(App->FramesUntil([&] { return Gadgets->IsBlockedToon("chief"); }, 1500));

  std::string opened;
  Crates->OnCrateOpened.Add([&](bool isOpen) { opened += isOpen ? "opened " : "failed "; });
  Bank->GetCrate()->OpenCrate(true);
  WaitForResponses();
  // Exactly one report, and a good one: the screens must not hear of a failure although the
  // response was unreadable.
  EXPECT_EQ(opened, "opened ");
  EXPECT_EQ(Bank->Status(), BankSlotStatus::Available);
  EXPECT_TRUE(App->FramesUntil([&] { return !Gadgets->IsBlockedToon("chief"); }, 1500));

  Crates->NewCrate = Deliveries->FirstCrate();
  for (int32_t tap = 0; tap < 2; ++tap) Crates->DiscardCrate("crate_2", false);
  WaitForResponses();
  EXPECT_EQ(Server.Count(discard), 1);
  EXPECT_FALSE(Crates->NewCrate);
  EXPECT_EQ(Deliveries->FirstCrate()->PlayerItemId(), "crate_3");
}

TEST_F(CratesTest, OpeningACrateOnAnotherDeviceFreesItsDefendersHere) {
  PutInBank("crate_1");
  ASSERT_TRUE(Gadgets->IsBlockedToon("chief"));
  const auto change = [this](auto action) {
    auto world = Server.World();
    action(world->Players.begin()->second.template Of<Samples::PlayerCrates>().All);
  };
  const auto isFree = [this](const char* guard) {  // the list of crates is requested each minute
    return App->FramesUntil([&] { return !Gadgets->IsBlockedToon(guard); }, 5000);
  };
  // The second crate is changed before the first is erased, as the erasing moves it to index 0.
  // Judge passes from one crate to the other in a single update and must stay blocked, while chief
  // becomes free.
  change([](std::vector<Client::TSharedCrate>& crates) {
    crates.at(1).OwnerInformation->Defenders = std::vector<std::string>{"judge"};  // already defends the next one
    crates.at(1).CrateState = Client::TECrateState::ASSIGNED;
    crates.at(1).ReadyAtMillis = crates.at(0).ReadyAtMillis;
    crates.erase(crates.begin());
  });
  EXPECT_TRUE(isFree("chief"));
  EXPECT_TRUE(Gadgets->IsBlockedToon("judge"));
  // The crate stays in the list and only its state changes, so the defender must be freed by the
  // state and not by the crate's absence.
  change([](std::vector<Client::TSharedCrate>& crates) { crates.at(0).CrateState = Client::TECrateState::OPENED; });
  EXPECT_TRUE(isFree("judge")) << "a server may still list opened crates";
}

// Battles, quests and letters also give crates and gadgets.
TEST_F(CratesTest, ReloadingTheItemsAlsoLoadsCratesAndGadgets) {
  {
    auto world = Server.World();
    auto& player = world->Players.begin()->second;
    auto& crates = player.Of<Samples::PlayerCrates>().All;
    auto& gadgets = player.Of<Samples::PlayerGadgets>().All;
    crates.push_back(Client::TSharedCrate(crates[0]));
    crates.back().Id = "crate_4";
    gadgets.push_back(Client::TPlayerGadget(gadgets[0]));
    gadgets.back().PlayerGadgetId = "my_gadget_9";
  }
  // Only the player's items are requested here, yet the new crate and gadget, which come in other
  // lists, must follow.
  Inventory->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([this] { return Gadgets->GetPlayerGadget("my_gadget_9") != nullptr; }, 1500));
  EXPECT_TRUE(HasCrate("crate_4"));
}

TEST_F(CratesTest, StarsOpenCratesOneByOne) {
  const Engine::Ref<SoloStarCrateFacade> stars = ServiceLookup();
  std::vector<std::string> results;  // the number of rewards, or the key of the error's text
  // Both callbacks write to the local list, so a test must finish its requests before the list
  // goes out of scope.
  const auto claim = [&](const std::string& tier) {
    stars->ClaimSoloStarCrate(
        tier, [&](const auto& drops) { results.push_back(std::to_string(drops.size()) + " rewards"); },
        [&](const std::string& key) { results.push_back(key); });
  };
  stars->GetSoloStarCrateInfo();
  FinishRequests();
  ASSERT_TRUE(stars->CurrentSoloStarCrateInfo());
  EXPECT_EQ(stars->CurrentSoloStarCrateInfo()->CurrentState(), ESoloStarCrateFeatureState::ReadyToOpen);
  EXPECT_EQ(stars->CurrentSoloStarCrateInfo()->GetCurrentTier()->TierId, "stars_5");
  EXPECT_GT(stars->CurrentSoloStarCrateInfo()->GetTimeToResetSoloStarCrateInSeconds(), 0);

  const int32_t gold = Inventory->Currency.Gold;
  Server.Refuse("/solocrate/claim", ERROR_SOLO_CRATE_PROCESSING_REWARD);
  claim("stars_5");
  // The second attempt must start after the first has ended, otherwise it would count as a double
  // tap.
  App->FramesUntil([&] { return !results.empty(); });
  claim("stars_5");
  claim("stars_5");  // a second tap, which fails without a message
  FinishRequests();
  claim("stars_10");
  FinishRequests();
  // In order: the refusal, the double tap, the success and the tier that is still too expensive.
  // The empty entry precedes the rewards because the double tap fails immediately, while the claim
  // before it still waits for its response.
  EXPECT_EQ(results, (std::vector<std::string>{"error_solo_crate_processing_reward_message", "", "2 rewards",
                                               "error_solo_crate_not_enough_stars_message"}));
  EXPECT_EQ(Inventory->Currency.Gold, gold + 100);
  EXPECT_EQ(stars->CurrentSoloStarCrateInfo()->CurrentState(), ESoloStarCrateFeatureState::InProgress);
  // The index starts at 0, so 1 is the tier after the claimed one.
  EXPECT_EQ(stars->CurrentSoloStarCrateInfo()->GetCurrentCrateTierIndex(), 1);
}

TEST_F(CratesTest, AStarCrateIsReceivedEvenIfTheResponseIsLost) {
  Engine::Ref<SoloStarCrateFacade> stars = ServiceLookup();
  const int32_t gold = Inventory->Currency.Gold;
  Server.InjectFault("/solocrate/claim", Fault::Garbled);
  size_t shown = 0;
  stars->ClaimSoloStarCrate("stars_5", [&shown](const auto& drops) { shown = drops.size(); }, {});
  // The response with the rewards is lost, so the game needs the new state of the tiers as well.
  // The wait ends when both are there.
  App->FramesUntil([&] { return stars->CurrentSoloStarCrateInfo() && shown > 0; });
  FinishRequests();
  EXPECT_TRUE(stars->CurrentSoloStarCrateInfo()->IsTierClaimed("stars_5"));
  EXPECT_EQ(shown, 2u);
  EXPECT_EQ(Inventory->Currency.Gold, gold + 100);
}

TEST_F(CratesTest, CrateEventsAreRequestedOnlyWhileTheirScreenIsOpen) {
  const Engine::Ref<CrateInjectionFacade> events = ServiceLookup();
  // The division drops the time of day, so adding one gives the next midnight: two and a half days
  // become three.
  const int64_t day = 24 * 60 * _minute, midnight = (Server.Time() / day + 1) * day;
  Server.SetTime(midnight + 90 * _minute);
  Inventory->UpdateSharedModels({});
  FinishRequests();
  events->StartRequestRoutine();
  EXPECT_TRUE(App->FramesUntil([&] {
    // The order of the conditions matters: there may be no event yet, or one without waves, and
    // the first wave may only be read after both checks. Waves of the day before don't count.
    const auto* event = events->GetMostRelevantEventInfo();
    return event && !event->Waves.empty() && event->Waves[0].StartTime > midnight;
  }));
  const auto* event = events->GetMostRelevantEventInfo();
  ASSERT_TRUE(event);
  using Info = CrateInjectionEventInfo;
  // At half past one a wave is running, and it ends at two o'clock, 120 minutes after midnight.
  EXPECT_EQ(event->GetCurrentWaveStateInfo(Server.Time()),
            (Info::WaveStateInfo{Info::WaveState::HasCurrent, midnight + 120 * _minute}));

  const auto count = [this] { return Server.Count("/crateinjection/getWaves"); };
  const int32_t before = count();
  events->RequestCrateInjectionInfo();  // too soon for another request
  Play(2);
  EXPECT_EQ(count(), before);
  // The routine was started by this test, so it is stopped here, as a screen would do on closing.
  events->StopRequestRoutine();
}

}  // namespace
}  // namespace Quib
