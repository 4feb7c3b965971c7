// The popups that explain something before a player pays, opens or fights: each must show exactly that.
#include <random>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "engine/ui/UiRect.h"
#include "protocol/matchmaking.h"
#include "protocol/promotions.h"
#include "source/Features/Alliance/AllianceCrateInfoPopupContext.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Hud/VadovActionsItemViewModel.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/CrateInjectionFacade.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct InfoPopupsTest : ClockedGame {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + 10 * Hour)); }
  bool Settles() {  // waits until the popup is open, with all data from the server
    Wait();
    const bool hasResponse = WaitForResponses();
    Wait(0.3f);
    return hasResponse;
  }
  // Puts a crate of this kind into the player's first bank.
  void PutIntoBank(const std::string& kind, int64_t milliseconds = Hour) {
    Server.RunAsPlayer([&](Samples::ServerCall& call) {
      const std::string id = Samples::GiveCrate(call, kind);
      for (Client::TSharedCrate& crate : call.Player().Of<Samples::PlayerCrates>().All) {
        if (crate.Id != id) continue;
        crate.CrateState = Client::TECrateState::ASSIGNED;
        crate.CrateContestState = Client::TECrateContestState::NOT_CONTESTED;
        crate.OwnerInformation->PlayerBankId = "my_bank_1";
        crate.ReadyAtMillis = call.Time + milliseconds;
      }
    });
    The<InventoryFacade>()->UpdateSharedModels({});
    WaitForResponses();
    UIStateResolver::GoToBankManager();
    Wait();
  }
  static std::vector<StoreFacade::Card> Cards() {
    std::vector<StoreFacade::Card> cards;
    The<StoreFacade>()->GetStoreProductList("my_store", cards);
    return cards;
  }
  static std::shared_ptr<const CrateInjectionEventConfig> Festival() {
    return The<CrateInjectionFacade>()->GetCrateInjectionInfo().at(0).Config;
  }
};

TEST_F(InfoPopupsTest, RepeatedTapsCloseOnlyTheTopPopup) {
  UIStateResolver::GoToBankManager();
  Wait(1);
  Tap("Place");
  Wait(1);
  ASSERT_FALSE(CanSee("BANK_MANAGER_POPUP"));
  const Engine::Vector2 close = Kestrix::Pandrel::TargetFinder::PlaceOf("Close");
  for (int32_t tap = 0; tap < 3; ++tap) {
    Engine::Input::Press(close);
    Engine::Input::Release();
    App->Frames(8);
  }
  Wait(1);
  EXPECT_TRUE(CanSee("BANK_MANAGER_POPUP")) << Texts();
  Tap("Close");
  EXPECT_TRUE(App->FramesUntil(&IsHome));
}

TEST_F(InfoPopupsTest, ACrateInABankIsExplainedAndOpensForGems) {
  PutIntoBank("crate_wood");
  Tap("Info");
  ASSERT_TRUE(Settles());
  ASSERT_TRUE(CanSee("GENERIC_INFO_POPUP_BANK_CRATE"));
  EXPECT_TRUE(CanRead("WOODEN CRATE") && CanRead("Gold: 100.00%") && CanRead("Iron: 100.00%")) << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("BANK_MANAGER_POPUP"));  // back to the popup below
  Tap("Info");
  ASSERT_TRUE(Settles());
  Tap("Open now", "Opens in");
  Wait();
  Tap("Yes");
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("Collect"); })) << Texts();
}

// However fast the player turns the pages, and whatever the order of the responses.
TEST_F(InfoPopupsTest, APageShowsOnlyItsOwnOdds) {
  The<CrateInjectionFacade>()->ForceRequestCrateInjectionInfo();
  WaitForResponses();
  const std::map<std::string, std::string> odds{
      {"Tier 1", "Wood: 7.50%"}, {"Tier 2", "Gems: 50.00%"}, {"Golden", "Small potion: 33.30%"}};
  std::set<std::string> seen;
  ForEachLife(8, 100, [&](uint32_t seed) {
    std::mt19937 random(seed);
    The<RewardsFacade>()->ResetRewardInfoCache();
    UIManager::Instance().ChangeState("BRAWL_RESTRICTIONS_INFO_POPUP", Festival());
    Wait(0.2f);
    for (int32_t step = 0; step < 6; ++step) {
      static constexpr const char* arrows[] = {"Up", "Down", "Left", "Right", "Who can fight", "What's inside"};
      const char* arrow = arrows[random() % std::size(arrows)];
      Server.DelayResponses("/infobutton/getHashInfo", int32_t(random() % 3) * 40);
      if (CanTap(arrow)) Tap(arrow);
      Wait(float(random() % 3) / 10);
    }
    if (CanTap("What's inside")) Tap("What's inside");
    ASSERT_TRUE(Settles());
    for (const auto& [page, chance] : odds) {
      EXPECT_EQ(CanRead(page), CanRead(chance)) << Texts();
      if (CanRead(page)) seen.insert(page);
    }
    Tap("Close");
    Wait();
  });
  EXPECT_EQ(seen.size(), odds.size());
}

TEST_F(InfoPopupsTest, TheTenthVisitCostsNoMoreThanTheSecond) {
  PutIntoBank("crate_gold");
  size_t afterSecond = 0;
  for (int32_t visit = 1; visit <= 10; ++visit) {
    Tap("Info");
    ASSERT_TRUE(Settles());
    Tap("Who can fight");
    Wait();
    Tap("Close");
    Wait();
    const size_t objects = Engine::Scenes::FindAll<Engine::UiRect>(true).size();
    if (visit == 2) afterSecond = objects;
    if (visit == 10) EXPECT_EQ(objects, afterSecond);
  }
}

// Whatever is explained, the popup has its odds, its price and its way out.
TEST_F(InfoPopupsTest, EachKindOfItemHasItsPage) {
  const auto products = [](const char* id) {
    for (const auto& card : Cards()) {
      if (card->ProductId == id) return card;
    }
    throw Engine::MissingError(id);
  };
  std::vector<StoreFacade::Card> promotions;
  The<StoreFacade>()->GetStoreProductsNonAlloc(EStoreIdentifier::PromotionRotation, promotions);
  const auto show = [](const auto& thing) { return [thing] { The<InfoButtonFacade>()->ShowInfoPopup(thing); }; };
  The<SoloStarCrateFacade>()->GetSoloStarCrateInfo();
  WaitForResponses();
  Client::TMatchmakingEntry rival;
  rival.CrateIdentifier = "crate_gold";
  const struct {
    std::function<void()> Open;
    std::vector<std::string> Texts;
  } pages[] = {
      {show(products("product_gems")), {"Gems: 100.00%"}},
      {show(products("product_ticket")), {"Wheel ticket: 100.00%", "10"}},
      {show(products("product_wood")), {"Wood: 100.00%", "Watch a video"}},
      {show(products("product_crate")), {"Golden crate: 100.00%"}},
      {show(promotions.at(0)), {"Judge, promotion 2: 100.00%", "200"}},
      {show(The<GachaFacade>()->CurrentGacha()), {"Iron: 40.00%", "Jackpot", "Spin x1", "Spin x10"}},
      {show(std::make_shared<MatchmakingEntry>(rival)), {"GOLDEN CRATE", "Gems: 33.30%", "Attack"}},
      {show(The<SoloStarCrateFacade>()->CurrentSoloStarCrateInfo()), {"Star crate 1", "Gold: 100.00%", "To battle"}},
  };
  for (const auto& [open, texts] : pages) {
    open();
    ASSERT_TRUE(Settles());
    for (const std::string& text : texts) EXPECT_TRUE(CanRead(text)) << text << " in " << Texts();
    Wait(2);
    Tap("Close");
    Wait();
    EXPECT_TRUE(IsHome() && !UIManagerUtils::GetActiveStateOnLayer(2).starts_with("GENERIC")) << Texts();
  }
}

TEST_F(InfoPopupsTest, AnOfferEndsWhileItsPopupIsOpen) {
  for (const int64_t seconds : {0, 3}) {
    const auto card = Cards().at(0);
    card->GetOfferRemainingTimeFunc = [this, end = Server.Time() + seconds * Second] {
      return int32_t(std::max<int64_t>(0, end - Server.Time()) / Second);
    };
    The<InfoButtonFacade>()->ShowInfoPopup(card);
    ASSERT_TRUE(Settles());
    EXPECT_TRUE(Shows("GENERIC_INFO_POPUP_STORE")) << seconds;
    Wait(5);
    EXPECT_EQ(Shows("GENERIC_INFO_POPUP_STORE"), seconds == 0) << "only an offer without an end stays open";
    if (seconds == 0) Tap("Close");
    Wait();
  }
}

TEST_F(InfoPopupsTest, PromotionsWithoutASuccessorAreExplained) {
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* store = dynamic_cast<Client::TGetPlayerPromotionStoreResponse*>(&record)) store->NextStoreResetAt = 0;
  });
  ASSERT_TRUE(Begin(Midnight + 11 * Hour));
  std::vector<StoreFacade::Card> promotions;
  The<StoreFacade>()->GetStoreProductsNonAlloc(EStoreIdentifier::PromotionRotation, promotions);
  The<InfoButtonFacade>()->ShowInfoPopup(promotions.at(0));
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanRead("Judge, promotion 2: 100.00%")) << Texts();
}

// Servers refer to a crate by the key of its title, or have a text for the crate's own name, with or without a suffix.
TEST_F(InfoPopupsTest, ACrateUsesTheTextThatExists) {
  const char* const cases[][3] = {{"gems_name", "store_gold", "gems_name"},
                                  {"", "store_gold", "store_gold"},
                                  {"", "crate_gold", "crate_gold_name"}};
  for (const auto& [title, name, key] : cases) {
    Client::TCrate record;
    record.Name = name;
    if (*title) record.LocalizationKeysMap["TITLE"] = title;
    EXPECT_EQ(LocalizationFacade::NameKeyOf(*MakeItem<GICrate>(record)), key);
  }
}

TEST_F(InfoPopupsTest, AWheelsPopupShowsTheNextWheelAndReturns) {
  The<GachaFacade>()->SelectGacha("seasons");
  The<InfoButtonFacade>()->ShowInfoPopup(The<GachaFacade>()->CurrentGacha());
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanRead("On the wheel now") && !CanTap("Left")) << Texts();
  Tap("Right");
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanRead("Back to current prizes") && CanRead("On the wheel in")) << Texts();
  Tap("Left");
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanRead("On the wheel now")) << Texts();
}

TEST_F(InfoPopupsTest, AnAllowedCharacterOpensItsScreenAndReturns) {
  PutIntoBank("crate_gold");
  Tap("Info");
  ASSERT_TRUE(Settles());
  ASSERT_TRUE(CanSee("BRAWL_RESTRICTIONS_INFO_POPUP"));
  Tap("Blessing");
  Wait();
  EXPECT_TRUE(CanRead("Overture")) << Texts();
  Tap("Who can fight");
  Wait();
  EXPECT_TRUE(CanRead(" - Chief must be in your team.")) << Texts();
  Wait(1);
  Tap("Disc");
  Wait(2);
  ASSERT_TRUE(CanSee("COLLECTION_STATS"));
  Tap("Back");
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanSee("BRAWL_RESTRICTIONS_INFO_POPUP")) << Texts();
  Tap("Close");
  Wait();
  EXPECT_TRUE(CanSee("BANK_MANAGER_POPUP")) << Texts();
}

// The page shows who has collected how much, and the next steps, but not those that the alliance has already passed.
TEST_F(InfoPopupsTest, TheAlliancesCrateShowsContributionsAndTheNextSteps) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::JoinInvited(call, call.World.Of<Samples::Alliances>().ById.begin()->first);
    Samples::AddCratePoints(call, 40);
  });
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  const auto events = The<AllianceFacade>()->GetPlayerAllianceEvents();
  ASSERT_EQ(events.size(), 1u);
  The<InfoButtonFacade>()->ShowInfoPopup(AllianceCrateInfoPopupContext{events[0], {}});
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanRead("Alliance crate 1") && CanRead("Robin") && CanRead("Thorn: 25.00%")) << Texts();
  Tap("Up");
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanRead("Alliance crate 2") && CanRead("From 500 points") && !CanRead("Thorn: 25.00%")) << Texts();
  Tap("ToCurrent");
  Wait();
  EXPECT_TRUE(CanRead("Alliance crate 1") && !CanTap("Down")) << Texts();
}

TEST_F(InfoPopupsTest, ANewCratesPopupOpensAboveTheBanks) {
  UIStateResolver::GoToBankManager();
  Wait();
  Tap("Place");
  ASSERT_TRUE(Settles());
  ASSERT_TRUE(CanSee("GENERIC_INFO_POPUP_CRATE")) << Texts();
  EXPECT_TRUE(CanRead("Takes") && CanRead("1h") && CanRead("Gold: 100.00%")) << Texts();
  Tap("Open now", "Takes");
  Wait();
  Tap("No");
  Wait();
  EXPECT_TRUE(CanSee("BANK_MANAGER_POPUP"));
}

TEST_F(InfoPopupsTest, ThePopupOfAReadyCrateOpensIt) {
  PutIntoBank("crate_wood", 3 * Second);
  Tap("Info");
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanTap("Open now")) << Texts();
  Wait(4);
  EXPECT_FALSE(CanRead("Opens in")) << Texts();
  Tap("Open");
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("Collect"); })) << Texts();
}

TEST_F(InfoPopupsTest, TheSelectedNumberOfItemsIsBought) {
  const int32_t gold = The<InventoryFacade>()->Currency.Gold;
  for (const auto& card : Cards()) {
    if (card->ProductId == "product_crate") The<InfoButtonFacade>()->ShowInfoPopup(card);
  }
  ASSERT_TRUE(Settles());
  while (!CanRead("x2") && CanTap("Less")) Tap("Less");
  ASSERT_TRUE(CanTap("600")) << Texts();
  Tap("600");
  Wait();
  WaitForResponses();
  EXPECT_EQ(The<InventoryFacade>()->Currency.Gold, gold - 600);
}

TEST_F(InfoPopupsTest, UnknownContentsAreReported) {
  Server.Refuse("/infobutton/getHashInfo", Client::TECustomErrorType::ERROR_RECIPE_ITEM_NOT_FOUND, 9);
  PutIntoBank("crate_wood");
  Tap("Info");
  ASSERT_TRUE(Settles());
  Tap("OK");
  Wait();
  EXPECT_TRUE(CanRead("Nobody knows what's inside right now. Try again later.")) << Texts();
  Server.ClearFaults();
  Tap("Close");
  Wait();
  Tap("Info");
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(CanRead("Gold: 100.00%")) << Texts();
}

TEST_F(InfoPopupsTest, ALinkWithoutContentStaysAtHome) {
  UIManager::Instance().ChangeState("GENERIC_INFO_POPUP_CRATE_INJECTION");
  Wait(2);
  EXPECT_TRUE(!CanSee("GENERIC_INFO_POPUP_CRATE_INJECTION") && IsHome()) << Texts();
}

// Tapping the totem in a raid.
struct TotemPopupTest : PlayedModes {
  TotemPopupTest() { UnseenBattle::IsStageSeen = true; }
  ~TotemPopupTest() override { UnseenBattle::IsStageSeen = false; }
};
TEST_F(TotemPopupTest, TheTotemExplainsItselfDuringTheBattle) {
  ModePlayer::Stage = "match_wren";
  ModePlayer::Begin("raid");
  const auto isOwnTurn = [] {
    const auto skills = Engine::Scenes::FindAll<VadovActionsItemViewModel>();
    return std::ranges::any_of(skills, [](const auto* skill) { return skill->IsActive.Value(); });
  };
  ASSERT_TRUE(App->FramesUntil(isOwnTurn, 5000));
  Morvent::MessageRouter::RaiseMessage(StageTotemClickMessage{End()->Stage()});
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("BRAWL_RESTRICTIONS_BATTLE_POPUP"); }));
  Wait(2);
  EXPECT_TRUE(CanRead("Overture")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([&] { return CanSee("VADOV") && isOwnTurn(); }));
}

}  // namespace
}  // namespace Quib
