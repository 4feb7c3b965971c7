// Changes of gadgets, with a server that refuses packages and loses responses.
#include <random>

#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "client/QuibPlatformFacade.h"
#include "engine/files/Crypto.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/battle_parameters.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/Characters/GadgetBoosts.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Client::TPlayerGadget;
using Samples::Fault;
using Things = std::vector<std::string>;

constexpr const char* _packages = "/gadgets/updatePlayerGadgets";
const std::string _heroes[] = {"chief", "judge", "mend", "wall"};

struct GadgetsTest : StartedGame {
  Engine::Ref<GadgetService> Gadgets;

  auto Owned() { return Server.Player().Of<Samples::PlayerGadgets>(); }

  void Give(size_t count) {  // until the player has that many gadgets
    for (size_t i = 0; Owned()->All.size() < count; ++i) {
      TPlayerGadget gadget = Samples::PlayerGadgets().All[i % 8];
      gadget.PlayerGadgetId = Engine::Uuid();
      Owned()->All.push_back(gadget);
    }
  }
  void Begin(size_t count = 8) {  // with enough to pay for everything
    Give(count);
    {
      const auto owned = Server.Player().Of<Samples::Inventory>();
      for (auto& gold : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) gold.Quantity = 100'000;
      for (auto& iron : owned->Items.PlayerMaterialListResponse->PlayerMaterialList) iron.Quantity = 1'000;
    }
    Start();
    ASSERT_TRUE(GoHome());
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    Resolve();
  }
  void Resolve() {
    Gadgets = Service<GadgetService>();
    ASSERT_TRUE(App->FramesUntil([&] { return Gadgets->IsListGadgetsRequestDone; }));
  }
  bool Rest() {  // until the server has confirmed or refused all changes
    return App->FramesUntil([&] {
      if (Gadgets->GadgetsIsUpdated) Gadgets->RequestUpdateGadgets();
      return Gadgets->GadgetsIsUpdated && Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0;
    });
  }
  static int32_t Has(const std::string& itemId) {
    return Locator().Resolve<InventoryFacade>()->GetItemQuantity(itemId);
  }
  std::string WearerOf(const std::string& id) { return Gadgets->GetPlayerGadget(id)->EquippedByCharacter; }

  static std::string Reported(const std::string& id, const std::string& wearer, int32_t slot, int32_t level, bool isNew,
                              bool isFavorite) {
    return id + " " + wearer + " " + std::to_string(slot) + " level " + std::to_string(level) + (isNew ? " new" : "") +
           (isFavorite ? " favorite" : "");
  }
  static std::string Reported(const std::string& hero, const Battle::StatBoosts& boosts) {
    std::string all = hero;
    for (const auto& [stat, amount] : boosts) all += " " + Engine::EnumName(stat) + amount.ToString();
    return all;
  }
  Things OwnThings() {
    Things things{"gold " + std::to_string(Has("gold")), "iron " + std::to_string(Has("iron"))};
    for (const auto& gadget : Gadgets->GetPlayerGadgets()) {
      things.push_back(Reported(gadget->PlayerItemId, gadget->EquippedByCharacter, gadget->EquippedSlot, gadget->Level,
                                gadget->IsNew, gadget->IsFavorite));
    }
    for (const std::string& hero : _heroes) {
      things.push_back(Reported(hero, Gadgets->GetTotalGadgetBoostsByCharacter(hero)));
    }
    std::ranges::sort(things);
    return things;
  }
  Things TheServers() {
    Things things;
    const auto player = Server.Player();
    const auto& items = player->Of<Samples::Inventory>().Items;
    for (const auto& item : items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (item.ItemId == "gold") things.push_back("gold " + std::to_string(item.Quantity));
    }
    for (const auto& item : items.PlayerMaterialListResponse->PlayerMaterialList) {
      if (item.ItemId == "iron") things.push_back("iron " + std::to_string(item.Quantity));
    }
    for (const TPlayerGadget& gadget : player->Of<Samples::PlayerGadgets>().All) {
      things.push_back(Reported(gadget.PlayerGadgetId, gadget.EquippedByCharacter, gadget.EquippedSlot, gadget.Level,
                                gadget.NewFlag, gadget.Favorite));
    }
    for (const std::string& hero : _heroes) {
      Client::TBattleCharacter fighter;
      fighter.Identifier = hero;
      Samples::AddGadgets(*player, fighter);
      things.push_back(Reported(hero, GadgetBoosts(fighter.Gadgets, fighter.GadgetSets).Total));
    }
    std::ranges::sort(things);
    return things;
  }
  Things Differences() {
    Things own = OwnThings(), servers = TheServers(), differences;
    std::ranges::set_symmetric_difference(own, servers, std::back_inserter(differences));
    return differences;
  }
};

TEST_F(GadgetsTest, FiveChangesAreSentTogetherAndASingleOneAfterTenSeconds) {
  Begin();
  const char* ids[] = {"my_gadget_1", "my_gadget_2", "my_gadget_3", "my_gadget_4"};
  for (const char* id : ids) Gadgets->AddFavorite(id);
  App->Frames(30);
  EXPECT_EQ(Server.Count(_packages), 0);
  Gadgets->MarkGadgetAsViewed("my_gadget_7");
  ASSERT_TRUE(App->FramesUntil([&] { return Gadgets->GadgetsIsUpdated; }));
  EXPECT_EQ(Server.Count(_packages), 1);
  EXPECT_EQ(Differences(), Things());

  Gadgets->RemoveFavorite("my_gadget_1");
  const double before = Engine::Time::Real();
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(_packages) == 2; }, 100'000));
  EXPECT_NEAR(Engine::Time::Real() - before, 10, 1);
  Gadgets->AddFavorite("my_gadget_1");
  Morvent::EventProxy::OnApplicationPaused.Dispatch();
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(_packages) == 3; }));
}

TEST_F(GadgetsTest, OnlyChangesThatDependOnARefusedOneAreUndone) {
  Begin();
  Gadgets->Equip(0, "my_gadget_1", "chief");
  ASSERT_TRUE(Rest());
  const int32_t gold = Has("gold");
  int32_t refused = 0;
  Server.Refuse(_packages, Client::TECustomErrorType::ERROR_GADGETS_UPDATE);
  Gadgets->Switch(0, "my_gadget_1", "my_gadget_2");
  Gadgets->RequestUpdateGadgets({}, [&] { ++refused; });
  Gadgets->Equip(1, "my_gadget_1", "chief");  // depends on the refused change: the same gadget
  Gadgets->Equip(2, "my_gadget_3", "chief");  // also depends on it: the same character
  Gadgets->Equip(0, "my_gadget_4", "judge");  // doesn't depend on it
  EXPECT_LT(Has("gold"), gold);
  ASSERT_TRUE(Rest());
  EXPECT_EQ(refused, 1);
  EXPECT_EQ(Has("gold"), gold);
  EXPECT_EQ(WearerOf("my_gadget_1"), "chief");
  EXPECT_EQ(Gadgets->GetPlayerGadget("my_gadget_1")->EquippedSlot, 0);
  EXPECT_EQ(WearerOf("my_gadget_2"), "");
  EXPECT_EQ(WearerOf("my_gadget_3"), "");
  EXPECT_EQ(WearerOf("my_gadget_4"), "judge");
  EXPECT_EQ(Differences(), Things());
}

TEST_F(GadgetsTest, DataThatFailsToLoadAfterALostResponseIsLoadedLater) {
  Begin();
  Gadgets->Equip(0, "my_gadget_1", "chief");
  ASSERT_TRUE(Rest());
  Server.InjectFault(_packages, Fault::Broken);
  Server.InjectFault("/gadgets/listPlayerGadgets", Fault::Refused);
  Server.InjectFault("/playermodel/listPlayerModelsByIds", Fault::Refused);
  Gadgets->Unequip(0, "my_gadget_1");
  ASSERT_TRUE(Rest());
  EXPECT_EQ(Differences().size(), 4u);  // the gadget and its character, each in the game's and in the server's version
  App->FramesUntil([&] { return Differences().empty(); });
  EXPECT_EQ(Differences(), Things());
}

TEST_F(GadgetsTest, ScrapIsShownAtOnceEvenIfThePlayerNeverHadAny) {
  std::erase_if(Server.Player()->Of<Samples::Inventory>().Items.PlayerMaterialListResponse->PlayerMaterialList,
                [](const auto& material) { return material.ItemId == "iron"; });
  Begin();
  bool isRead = false;
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels([&isRead] { isRead = true; });
  ASSERT_TRUE(App->FramesUntil([&isRead] { return isRead; }));
  Gadgets->ConvertToScrap({Gadgets->GetPlayerGadget("my_gadget_2")});
  const int32_t expected = Has("iron");
  EXPECT_GT(expected, 0);
  EXPECT_TRUE(Rest());
  EXPECT_EQ(Has("iron"), expected);
}

TEST_F(GadgetsTest, AnUnaffordableChangeDoesNothing) {
  Begin();
  Gadgets->Equip(0, "my_gadget_1", "chief");
  ASSERT_TRUE(Rest());
  for (const char* item : {"gold", "iron"}) { Service<InventoryService>()->SetItemAmount(item, 0); }
  const Things before = OwnThings();
  int32_t responses = 0;
  Gadgets->Unequip(0, "my_gadget_1");
  Gadgets->Switch(0, "my_gadget_1", "my_gadget_2");
  Gadgets->LevelUp("my_gadget_1", 2, [&] { ++responses; }, [&] { ++responses; });
  Gadgets->ConvertToScrap({Gadgets->GetPlayerGadget("my_gadget_2"), Gadgets->GetPlayerGadget("my_gadget_1")});
  EXPECT_EQ(OwnThings(), before);
  EXPECT_FALSE(Gadgets->CanLevelUp(Gadgets->GetPlayerGadget("my_gadget_1")));
  EXPECT_EQ(responses, 0);
}

TEST_F(GadgetsTest, AfterRandomErrorsTheGadgetsMatchTheServer) {
  Begin(300);
  std::mt19937 random(11);
  auto any = [&](size_t count) { return size_t(random() % count); };
  int32_t levelUps = 0, lastFault = 0;
  auto injectFault = [&] {  // every 4th package is refused, every 7th response is lost
    const int32_t next = Server.Count(_packages) + 1;
    if (next <= lastFault) return;
    lastFault = next;
    if (next % 7 == 0) return Server.InjectFault(_packages, Fault::Broken);
    if (next % 4 == 0) Server.Refuse(_packages, Client::TECustomErrorType::ERROR_GADGETS_UPDATE);
  };
  const int32_t changes = getenv("LONG_RUNS") ? 100'000 : 2'000;
  for (int32_t i = 0; i < changes; ++i) {
    injectFault();
    const auto all = Gadgets->GetPlayerGadgets();
    const auto gadget = all[any(all.size())];
    const std::string& id = gadget->PlayerItemId;
    const std::string hero = _heroes[any(4)];
    const auto& worn = Gadgets->GetGadgetsEquippedByCharacter(hero);
    switch (any(8)) {
      case 0:
      case 1: {
        const int32_t slot = int32_t(any(4));
        if (std::ranges::count(worn, slot, &PlayerItemGadget::EquippedSlot) == 0) Gadgets->Equip(slot, id, hero);
        break;
      }
      case 2:
        if (!worn.empty()) Gadgets->Unequip(worn[0]->EquippedSlot, std::string(worn[0]->PlayerItemId));
        break;
      case 3:
        if (!worn.empty()) Gadgets->Switch(worn[0]->EquippedSlot, std::string(worn[0]->PlayerItemId), id);
        break;
      case 4:
        for (int32_t tap = 0; tap < 2; ++tap) Gadgets->LevelUp(id, gadget->Level + 1, [&] { ++levelUps; }, {});
        break;
      case 5:
        gadget->IsFavorite ? Gadgets->RemoveFavorite(id) : Gadgets->AddFavorite(id);
        break;
      case 6:
        Gadgets->MarkGadgetAsViewed(id);
        break;
      default:
        if (i % 3 == 0) Gadgets->ConvertToScrap({gadget});
    }
    if (i % 500 == 0) Morvent::EventProxy::OnApplicationPaused.Dispatch();
    if (i % 1000 == 700) {  // the game restarts, whatever requests are pending
      Reset();
      ASSERT_TRUE(GoHome());
      Resolve();
    }
    App->Frames(int32_t(any(4)));
    if (i % 20 == 0) App->FramesUntil([&] { return Gadgets->GadgetsIsUpdated; });
    if (i % 1000 == 500) {  // the list is reloaded while changes are waiting
      Give(300);
      Morvent::MessageRouter::RaiseMessage(DataModelUpdated{});
    }
    if (i % 1000 != 999) continue;
    Server.ClearFaults();
    ASSERT_TRUE(Rest());
    App->FramesUntil([&] { return Differences().empty(); });  // after a lost response the data is reloaded 10 s later
    ASSERT_EQ(Differences(), Things()) << "after " << i << " changes";
  }
  EXPECT_GT(Server.Count(_packages), 50);
  EXPECT_GT(levelUps, 20);
}

}  // namespace
}  // namespace Quib
