// The sample server requires as much of a client as any other server, and returns no more than necessary.
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/EachRecord.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Towers.h"
#include "protocol/account_progress.h"
#include "protocol/campaign_operations.h"
#include "protocol/conversion_purchases.h"
#include "protocol/endpoints/player.h"
#include "protocol/envelope.h"
#include "protocol/player_gadgets.h"
#include "protocol/profile_requests.h"
#include "protocol/recipe_requests.h"
#include "protocol/tower_operations.h"
#include "protocol/values.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

using namespace Client;

struct StrictServerTest : ServiceCallGame {
  TECustomErrorType Reason{};  // the reason of the last refusal

  // Sends any record as the body of that call.
  std::string Send(const std::string& path, std::shared_ptr<const TBase> body) {
    using AnyCall = AuthenticatedDataRequest<TBase, TBase>;
    QuibPlatformFacade::Instance().MakeRequest(std::make_shared<AnyCall>(
        "POST", path, std::move(body),
        [this](const ErrorResponse& error) {
          CallbackLog = error.IsRefusal() ? "refused" : "failed";
          if (error.IsRefusal()) Reason = error.customError->Type;
        },
        [this](const std::shared_ptr<const TBase>&) { CallbackLog = "done"; },
        AnyCall::ParsedServiceResponseHandler()));
    return AwaitCallback();
  }
};

TEST_F(StrictServerTest, ABodyMustBeTheRecordOfItsCall) {
  const auto title = std::make_shared<TChangePlayerActiveTitleRequest>();
  title->NewTitle = "title_owl";
  const auto number = std::make_shared<TLong>();
  number->Value = 3;
  EXPECT_EQ(Send("/title/changePlayerTitle", title), "done");
  EXPECT_EQ(Send("/title/changePlayerTitle", number), "refused");
  EXPECT_EQ(Send("/title/changePlayerTitle", nullptr), "refused");
  EXPECT_EQ(Server.Player()->Title, "title_owl");
  EXPECT_EQ(Send("/title/disablePlayerTitle", title), "refused");
  EXPECT_EQ(Send("/title/disablePlayerTitle", nullptr), "done");
}

// Otherwise a test with a misspelled path would wait for an error that never occurs.
TEST_F(StrictServerTest, ErrorsCanOnlyBeSimulatedForExistingCalls) {
  EXPECT_THROW(Server.InjectFault("/title", Samples::Fault::Refused), Engine::ArgumentError);
  EXPECT_THROW(Server.Count("/title"), Engine::ArgumentError);
  const int32_t count = Server.Count("/title/");
  Server.InjectFault("/title/", Samples::Fault::Refused);
  EXPECT_EQ(Send("/title/disablePlayerTitle", nullptr), "refused");
  EXPECT_EQ(Server.Count("/title/"), count + 1);
}

// Requests that the game never sends, but another client might.
TEST_F(StrictServerTest, TheServerRefusesUnentitledRequests) {
  using enum TECustomErrorType;
  const auto foundWith = [](const char* recipe, const char* name) {
    auto requested = std::make_shared<TCreateAllianceRecipeRequest>();
    requested->AllianceId = "alliance";
    requested->RecipeId = recipe;
    requested->AllianceName = name;
    return requested;
  };
  const auto inHarbour = [](auto requested, const char* stage) {
    requested.CampaignId = "campaign_south";
    requested.ChapterId = "chapter_coast";
    requested.ActId = "act_harbour";
    requested.StageId = stage;
    return std::make_shared<decltype(requested)>(std::move(requested));
  };
  const auto losses = inHarbour(TAutoWinRequest(), "stage_pier");
  losses->WinMultiplier = int16_t(-5);
  const auto closed = inHarbour(TStartStageRequest(), "stage_beyond");
  closed->Attackers = {"chief"};
  const auto fallen = std::make_shared<TEnduranceTowerStartBattleRequest>();
  fallen->EventId = "climb_1";
  fallen->StageId = "cellar_door";
  fallen->Attackers = {"chief"};
  const auto title = std::make_shared<TChangePlayerActiveTitleRequest>();
  title->NewTitle = "the Greatest";
  const auto fifth = std::make_shared<TUpdatePlayerGadgetsRequest>();
  TPlayerGadgetChange& change = fifth->PlayerGadgetChanges.emplace_back();
  change.GadgetId = "my_gadget_1";
  change.GadgetChangeType = TEGadgetChangeType::EQUIPPED_BY_CHARACTER;
  change.EquippedByCharacter = "chief";
  change.EquippedSlot = 4;
  const struct {
    const char* Path;
    std::shared_ptr<const TBase> Body;
    TECustomErrorType Reason;
  } cases[] = {
      {"/recipe/processCreateAllianceRecipe", foundWith("for nothing", "Cheats"), ERROR_RECIPE_INVALID_PARAMETERS},
      {"/recipe/processCreateAllianceRecipe", foundWith("recipe_alliance", " "), ERROR_ALLIANCE_MISSING_PARAMETER},
      {"/campaign/v2/autoWin", losses, ERROR_CORE_CAMPAIGN_CONTROLLER_EXCEEDED_TRIES},
      {"/campaign/v2/startStageV3", closed, ERROR_CORE_CAMPAIGN_CONTROLLER_STAGE_UNAVAILABLE},
      {"/enduranceTower/startStage", fallen, ERROR_BATTLE_INVALID_PLAYER_STATE},
      {"/title/changePlayerTitle", title, ERROR_GAME_TITLE_NOT_FOUND},
      {"/gadgets/updatePlayerGadgets", fifth, ERROR_GADGETS_UPDATE},
  };
  Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_pier"].Stars = 3;
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::CheatInTowers(call, Samples::ClimbCheat::Exhaust); });
  for (const auto& request : cases) {
    EXPECT_EQ(Send(request.Path, request.Body), "refused") << request.Path;
    EXPECT_EQ(Engine::EnumName(Reason), Engine::EnumName(request.Reason)) << request.Path;
  }
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::CheatInTowers(call, Samples::ClimbCheat::Revive); });
  EXPECT_EQ(Send("/enduranceTower/startStage", fallen), "done");
}

TEST_F(StrictServerTest, ALimitedProductIsOnlySoldThroughItsOffer) {
  const auto wheels = std::make_shared<TPurchaseConversionProductRequest>();
  wheels->ConversionProductId = "product_spins";
  int32_t tickets = 0, now = 0;
  Server.RunAsPlayer([&](Samples::ServerCall& call) {
    Samples::Give(call, "gems", 900);
    tickets = Samples::AmountOf(call, "golden_ticket");
  });
  EXPECT_EQ(Send("/store/purchaseConversionProduct", wheels), "done");
  Server.RunAsPlayer([&](Samples::ServerCall& call) { now = Samples::AmountOf(call, "golden_ticket"); });
  EXPECT_EQ(now, tickets);  // it can't be bought without the offer, which counts the purchases
}

// The server returns the current number, not the one after the last battle.
TEST_F(StrictServerTest, WarHornsRefillOverTime) {
  static constexpr int64_t minute = 60'000;
  const struct {
    int32_t Left, Now;
    int64_t Since;
  } cases[] = {{13, 14, 3 * minute}, {13, 15, 60 * minute}, {40, 40, 60 * minute}};  // each takes two minutes
  for (const auto& expected : cases) {
    {
      const auto owned = Server.Player().Of<Samples::Inventory>();
      for (auto& energy : owned->Items.PlayerEnergyListResponse->PlayerEnergyList.at(0).PlayerEnergies) {
        energy.CurrentAmount = expected.Left;
        energy.LastUpdate = Server.Time() - expected.Since;
      }
    }
    Service<GameEnergyService>()->RequestUpdatedPlayerEnergy();
    const auto horns = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("energy_war"); };
    EXPECT_TRUE(WaitInRealTime([&] { return horns() == expected.Now; })) << horns() << " instead of " << expected.Now;
  }
}

// Looking up a player's item by the id of its model finds nothing.
TEST_F(StrictServerTest, APlayersItemsHaveTheirOwnIds) {
  const auto idsIn = [](TBase& all, bool isOwned) {
    std::set<std::string> ids;
    Samples::ForEachRecord(all, [&](TBase& record) {
      if (isOwned && &record.Table() == &TPlayerAccountProgression::Own) return;  // has no id of its own
      for (const FieldEntry& field : record.Table()) {
        if (field.Name != std::string_view("Id") || field.Type != WireType::Text) continue;
        ids.insert(*reinterpret_cast<const std::string*>(FieldAccess::At(record, field.Offset)));
      }
    });
    ids.erase("");
    return ids;
  };
  auto models = Server.World().Of<Samples::Catalogue>()->Models;
  auto items = Server.Player().Of<Samples::Inventory>()->Items;
  const std::set<std::string> known = idsIn(models, false), owned = idsIn(items, true);
  std::vector<std::string> both;
  std::ranges::set_intersection(known, owned, std::back_inserter(both));
  EXPECT_EQ(both, std::vector<std::string>());
  EXPECT_GT(owned.size(), 30u);
}

}  // namespace
}  // namespace Quib
