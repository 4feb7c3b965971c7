// Recycling gadgets for scrap, by taps.
#include <random>
#include <set>

#include "app/samples/server/Gadgets.h"
#include "engine/files/Crypto.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Gadgets/Recycle/GadgetsRecycleViewModel.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

constexpr const char* _packages = "/gadgets/updatePlayerGadgets";

struct GadgetRecycleTest : StartedGame {
  void Start(size_t count = 9) {
    {
      const auto owned = Server.Player().Of<Samples::PlayerGadgets>();
      for (size_t i = 0; owned->All.size() < count; ++i) {
        owned->All.push_back(Client::TPlayerGadget(owned->All[i]));
        owned->All.back().PlayerGadgetId = Engine::Uuid();
        owned->All.back().Level = int32_t(1 + i % 6);
      }
    }
    StartedGame::Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return The<GadgetService>()->IsListGadgetsRequestDone; }));
  }
  static void Open() {
    UIManager::Instance().ChangeState("GADGETS_RECYCLE");
    Wait();
  }
  static GadgetsRecycleViewModel& Screen() { return *Engine::Scenes::FindAll<GadgetsRecycleViewModel>(true).at(0); }
  static std::vector<GadgetsRecycleItemViewModel*> Cells() {
    return Engine::Scenes::FindAll<GadgetsRecycleItemViewModel>();
  }
  static void TapCell(size_t index) {
    const Engine::Vector3 position = Cells().at(index)->Owner().Position();
    TapAt({position.X, position.Y});
  }
  static int32_t Iron() { return The<InventoryFacade>()->GetItemQuantity("iron"); }
};

TEST_F(GadgetRecycleTest, OnlyEpicGadgetsNeedConfirmation) {
  Start();
  The<GadgetService>()->AddFavorite("my_gadget_1");
  The<GadgetService>()->Equip(0, "my_gadget_2", "chief");
  Open();
  const int32_t iron = Iron();
  EXPECT_TRUE(CanRead("0 of 7 chosen") && CanRead("All 7"));
  Tap("All rarities");
  Wait();
  Tap("Common");
  Wait();
  EXPECT_TRUE(CanRead("0 of 3 chosen"));
  Tap("All 3");
  Wait();
  EXPECT_TRUE(CanRead("3 of 3 chosen") && CanRead("+18"));
  Tap("Recycle");
  Wait(0.3f);
  EXPECT_TRUE(Shows("BLOCKER"));  // until the scrap is collected
  EXPECT_EQ(Screen().ScrapsObtainedPrediction, 18);
  Wait(2);
  EXPECT_TRUE(CanRead("+0") && !Shows("BLOCKER") &&
              CanRead("Nothing to recycle. Gadgets that are equipped or marked stay."))
      << Texts();
  EXPECT_EQ(Iron(), iron + 18);

  Tap("Common");
  Wait();
  Tap("All rarities");
  Wait();
  Tap("All 4");
  Wait();
  for (const char* button : {"No", "Yes"}) {
    EXPECT_TRUE(CanRead("4 of 4 chosen"));
    Tap("Recycle");
    Wait();
    EXPECT_TRUE(CanRead("Recycle epic gadgets?"));
    Tap(button);
    Wait(2);
  }
  EXPECT_EQ(The<GadgetService>()->GetPlayerGadgets().size(), 2u);
  EXPECT_EQ(Iron(), iron + 18 + 3 * 11 + 16);
}

TEST_F(GadgetRecycleTest, RefusedGadgetsReturnToTheList) {
  Start();
  Open();
  const int32_t iron = Iron();
  TapCell(1);
  Wait();
  EXPECT_TRUE(CanRead("1 of 9 chosen"));
  Server.Refuse(_packages, Client::TECustomErrorType::ERROR_GADGETS_UPDATE);
  Tap("Recycle");
  Wait(1.5f);
  EXPECT_TRUE(CanRead("0 of 8 chosen")) << Texts();
  The<GadgetService>()->RequestUpdateGadgets();
  WaitForResponses();
  Wait();
  Tap("OK");
  Wait();
  EXPECT_TRUE(CanRead("0 of 9 chosen") && !Shows("BLOCKER")) << Texts();
  EXPECT_EQ(Iron(), iron);
}

// Otherwise the server would refuse whatever the player pays with the scrap directly afterwards.
TEST_F(GadgetRecycleTest, ClosingTheScreenSendsTheRecycledGadgets) {
  Start();
  Open();
  TapCell(1);
  Wait();
  Tap("Recycle");
  Wait(2.5f);
  const int32_t before = Server.Count(_packages);
  Tap("Home");
  Wait(1);
  EXPECT_EQ(Server.Count(_packages), before + 1);
}

TEST_F(GadgetRecycleTest, WithoutALimitThereAreNeverTooManyGadgets) {
  Server.Player().Of<Samples::PlayerGadgets>()->Limit = 0;
  Start();
  Open();
  Tap("Home");
  Wait(1);
  EXPECT_TRUE(IsHome()) << Texts();
}

TEST_F(GadgetRecycleTest, APlayerWithTooManyGadgetsIsAskedAgain) {
  Server.Player().Of<Samples::PlayerGadgets>()->Limit = 4;
  StartedGame::Start();
  ASSERT_TRUE(App->FramesUntil([frame = 0]() mutable {
    static constexpr const char* responses[] = {"Agree", "Accept", "Don't ask again"};
    const char* button = responses[++frame / 5 % std::size(responses)];
    if (frame % 5 == 0 && CanTap(button)) Touch(button);
    return CanSee("GADGETS_INVENTORY_FULL_POPUP");
  }));
  for (const char* route : {"Home", "Back"}) {
    EXPECT_TRUE(CanRead("Your bag is full. Recycle at least 5 gadgets.") && !CanTap("Close")) << Texts();
    Tap("Recycle");
    Wait();
    EXPECT_TRUE(CanSee("GADGETS_RECYCLE"));
    Tap(route);
    Wait(1);
  }
  Tap("Recycle");
  Wait();
  Tap("All 9");
  Wait();
  Tap("Recycle");
  Wait();
  Tap("Yes");
  Wait(2);
  Tap("Home");
  Wait(1);
  EXPECT_TRUE(IsHome()) << Texts();
}

TEST_F(GadgetRecycleTest, APlayerWhoCanRecycleNothingCanLeave) {
  {
    const auto gadgets = Server.Player().Of<Samples::PlayerGadgets>();
    gadgets->Limit = 8;
    for (auto& gadget : gadgets->All) gadget.Favorite = true;
  }
  Start();
  for (const bool byKey : {false, true}) {
    Open();
    Tap("Home");
    Wait(1);
    ASSERT_TRUE(CanRead("Too many gadgets") && CanTap("Close")) << Texts();
    byKey ? PressBackKey() : Tap("Close");
    Wait(1);
    EXPECT_TRUE(IsHome()) << Texts();
  }
}

// Otherwise a player with too many of them could never get home again.
TEST_F(GadgetRecycleTest, GadgetsWithoutScrapCanBeRecycled) {
  for (const size_t count : {1, 3}) {  // the number of rarities without scrap, starting with the first
    Server.AlterResponses([count](Client::TBase& record) {
      auto* list = dynamic_cast<Client::TListPlayerGadgetsResponse*>(&record);
      for (size_t i = 0; list && i < count; ++i) list->GadgetRarities.at(i).DustConversionCurve->PaymentItems.clear();
    });
    Start();
    const auto gadgets = The<GadgetService>();
    EXPECT_EQ(gadgets->ScrapMaterialCached != nullptr, count == 1);
    Open();
    const size_t before = gadgets->GetPlayerGadgets().size();
    Tap("All rarities");
    Wait();
    Tap("Common");
    Wait();
    TapCell(0);
    Wait();
    EXPECT_TRUE(CanRead("+0")) << Texts();
    Tap("Recycle");
    Wait(0.3f);
    EXPECT_FALSE(Shows("BLOCKER"));  // there is nothing to collect
    EXPECT_EQ(gadgets->GetPlayerGadgets().size(), before - 1);
  }
}

// Compares the screen with the results of simple loops over the player's gadgets.
TEST_F(GadgetRecycleTest, AfterRandomTapsAllPartsOfTheScreenAgree) {
  Start(120);
  std::mt19937 random(7);
  const auto any = [&](size_t count) { return size_t(random() % count); };
  const char* buttons[] = {"All",          "None",   "Level", "Rarity", "Newest",
                           "All rarities", "Common", "Rare",  "Epic",   "Attack"};
  int32_t recycled = 0;
  The<GadgetService>()->OnGadgetsRecycle.Add([&](const auto&) { ++recycled; });
  for (int32_t tap = 0; tap < 400 && !HasFailure(); ++tap) {
    SCOPED_TRACE(tap);
    if (!CanSee("GADGETS_RECYCLE")) {
      UIManager::Instance().DisableLayer(1);
      Open();
    }
    if (any(8) == 0) Server.InjectFault(_packages, any(2) == 0 ? Fault::Refused : Fault::Broken);
    const size_t action = any(20);
    if (action < 12 && !Cells().empty()) {
      TapCell(any(Cells().size()));
    } else if (action < 18) {
      const char* button = buttons[any(std::size(buttons))];
      if (CanTap(button)) Tap(button);
    } else if (action == 18) {
      PressBackKey();
    } else if (CanTap("Recycle")) {
      Tap("Recycle");
      Wait();
      if (CanTap("Yes")) Tap(any(2) == 0 ? "Yes" : "No");
    }
    App->FramesUntil([frame = 0]() mutable {
      for (const char* choice : {"OK", "Retry"}) {
        if (++frame % 5 == 0 && CanTap(choice)) Touch(choice);
      }
      return !CanRead("OK") && !CanRead("Retry") && !Shows("BLOCKER") && !Shows("BLOCKER_LOADING");
    });
    Wait(0.3f);
    if (!CanSee("GADGETS_RECYCLE")) continue;
    const auto& screen = Screen();
    int32_t scrap = 0, chosen = 0;
    std::set<std::string> listed;
    for (const auto& gadget : *screen.GadgetsBinding->Elements.As<GadgetService::Gadgets>()) {
      EXPECT_TRUE(The<GadgetService>()->GetPlayerGadget(gadget->PlayerItemId) && gadget->IsUnequippedAndNonFavorite());
      listed.insert(gadget->PlayerItemId);
      if (!screen.IsSelected(gadget->PlayerItemId)) continue;
      ++chosen;
      scrap += The<GadgetService>()->GetScrapConversionAmount(*gadget);
    }
    EXPECT_EQ(screen.ScrapsObtainedPrediction, scrap);
    EXPECT_EQ(screen.SelectedGadgetsLabel, std::to_string(chosen) + " of " + std::to_string(listed.size()) + " chosen");
    EXPECT_EQ(screen.RecycleButtonInteraction, chosen > 0);
    EXPECT_EQ(screen.SelectAllButtonInteraction, chosen < int32_t(listed.size()));
    int32_t amounts = 0;
    for (const auto& set : screen.GadgetSetListBinding.Value()) amounts += set.GadgetsAmount;
    EXPECT_EQ(amounts, screen.AllGadgetsCount);
    if (screen.AllSetsButtonFeedback) EXPECT_EQ(int32_t(listed.size()), screen.AllGadgetsCount);
  }
  EXPECT_GT(recycled, 5);
}

}  // namespace
}  // namespace Quib
