// The developers' menu, which provides everything that is needed to try out a screen.
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Cheats.h"
#include "app/samples/server/LoginCalendars.h"
#include "app/samples/server/Mail.h"
#include "app/samples/server/StatBoosts.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScrollView.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Debug/Menu/DebugGenericViewModel.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarInfo.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct MenuTest : StartedGame {
  void Open(bool canCheat = true) {
    Start();
    ASSERT_TRUE(GoHome());
    if (canCheat) Samples::HandleCheats(Server);
    Engine::Input::PressKey("[");
    App->FramesUntil([] { return CanTap("Next page"); });
    Tap("Next page");
    Wait();
  }
  static void Search(const std::string& text) {
    for (auto* input : Engine::Scenes::FindAll<Engine::TextInput>()) {
      if (input->Owner().Name == "Search") input->SetText(text);
    }
    Wait(0.1f);
  }
  // Returns the row whose title contains that text.
  static BaseDebugGenericItemView& Row(const std::string& title) {
    for (auto* row : Engine::Scenes::FindAll<BaseDebugGenericItemView>()) {
      if (row->LabelText.Value().find(title) != std::string::npos) return *row;
    }
    throw Engine::MissingError("No row: " + title);
  }
  template <class F>
  static void ScrollUntil(F isSeen) {
    for (auto* list : Engine::Scenes::FindAll<Engine::ScrollView>()) {
      if (list->Owner().Name != "List" || !list->Owner().FindAbove<DebugGenericViewModel>()) continue;
      for (int32_t step = 0; step <= 20 && !isSeen(); ++step) {
        list->SetPlace({0, 1 - float(step) / 20});
        Wait(0.04f);
      }
    }
  }
  void Take(const std::string& title, int32_t amount = 0) {  // 0: the row has no amount
    auto& row = Row(title);
    if (amount != 0) row.ManualSetRequiredAmount(std::to_string(amount));
    const auto button = row.Owner().Child("Request");
    const auto place = [&] { return Engine::EventSystem::MiddleOf(*button->Find<Engine::UiRect>()); };
    ScrollUntil([&] {
      const auto hits = Engine::EventSystem::HitsAt(place());
      return !hits.empty() && hits[0]->IsBelow(*button);
    });
    auto& menu = *Engine::Scenes::FindAll<DebugGenericViewModel>().at(0);
    TapAt(place());
    EXPECT_TRUE(App->FramesUntil([&menu] { return menu.DebugItemInteractable.Value(); })) << title;
  }
  // Expands the rows below that title, and collapses the others.
  void Unfold(const std::string& title) {
    Search(" ");
    ScrollUntil([&] { return CanTap(title); });
    Tap(title);
    Wait();
  }
};

TEST_F(MenuTest, ItemsTakenFromTheMenuAreOwnedAtOnce) {
  Open();
  const auto inventory = The<InventoryFacade>();
  const int32_t gold = inventory->Currency.Gold, level = inventory->PlayerExperience.Level;
  Unfold("Currency");
  Take("(gold)", 12345);  // more than the slider offers
  EXPECT_EQ(inventory->Currency.Gold, gold + 12345);

  Unfold("Set Player Level Immediately");
  Take("(progression)", level + 2);
  EXPECT_EQ(inventory->PlayerExperience.Level, level + 2);
}

TEST_F(MenuTest, AllKindsOfItemsCanBeTaken) {
  Open();
  const auto inventory = The<InventoryFacade>();
  const auto count = [&](EPlayerItemType type) { return inventory->GetItemsByType(type).size(); };

  Unfold("Material");
  Take("(wood)", 90);
  EXPECT_GE(inventory->GetItemQuantity("wood"), 90);
  Unfold("All Materials");
  Take("All Materials", 6000);
  EXPECT_GE(inventory->GetItemQuantity("iron"), 6000);

  Unfold("CharacterPromotion");
  Take("(promotion_chief)", 3);
  Play(1);
  EXPECT_EQ(The<CharacterFacade>()->GetCharacterByGameItemId("chief")->PromotionOwned(), 3);

  Unfold("Inbox Messages");
  WaitForResponses();
  const size_t letters = Server.Player().Of<Samples::Mail>()->Letters.size();
  Take("Welcome", 30);
  EXPECT_EQ(Server.Player().Of<Samples::Mail>()->Letters.size(), letters + 1);

  Unfold("Stat Boost");
  Take("All Boost Categories", 2);
  EXPECT_FALSE(Server.Player().Of<Samples::PlayerStatBoosts>()->Levels.empty());

  const size_t crates = count(EPlayerItemType::Crate);
  Unfold("Crate");
  Take("(crate_wood)", 1);
  EXPECT_EQ(count(EPlayerItemType::Crate), crates + 1);
  Wait();
  EXPECT_TRUE(CanSee("CRATES_POPUP"));  // the new crate asks for its place
}

TEST_F(MenuTest, MissingCharactersCanBeAdded) {
  Open();
  const auto characters = The<CharacterFacade>();
  const auto isOwn = [&](const std::string& id) {
    const auto character = characters->GetCharacterByGameItemId(id);
    return character && character->PlayerItem();
  };
  Unfold("Character");
  std::string missing;
  for (auto* row : Engine::Scenes::FindAll<DebugGenericGameItemView>()) {
    if (!isOwn(row->Id())) missing = row->Id();
  }
  ASSERT_NE(missing, "");
  Take("(" + missing + ")");
  EXPECT_TRUE(isOwn(missing)) << missing;

  std::vector<std::shared_ptr<PlayerItem>> raised;
  The<DebugGenericFacade>()->RequestBatchCharacterUpgrade({missing, "chief"}, 12, 3, 2, 1,
                                                          [&](const auto& items) { raised = items; });
  EXPECT_TRUE(App->FramesUntil([&] { return raised.size() == 2; }));
  EXPECT_EQ(characters->GetCharacterByGameItemId(missing)->Level(), 12);
}

TEST_F(MenuTest, ALevelIsReachedByItsExperience) {
  Open();
  const auto& experience = The<InventoryFacade>()->PlayerExperience;
  const int32_t level = experience.Level;
  Unfold("Set Player Level");
  Take("(progression)", level + 1);
  Engine::Input::PressKey("[");
  EXPECT_TRUE(App->FramesUntil([&] { return experience.Level == level + 1; }));
  EXPECT_EQ(experience.CurrentLevelXp, 0);
}

TEST_F(MenuTest, TheMenuCanChangeTheNameLevelAndProgress) {
  Open();
  Tap("Next page");
  Wait();
  for (auto* input : Engine::Scenes::FindAll<Engine::TextInput>()) input->SetText("Wanda");
  Tap("Rename the player");
  EXPECT_TRUE(App->FramesUntil([] { return AccountSystem::Instance().Name() == "Wanda"; }));
  for (const char* action : {"Reload the quests", "Win all campaigns", "Tower: all are out", "Tower: all are well"}) {
    Tap(action);
    Wait();
    EXPECT_TRUE(WaitForResponses()) << action;
  }
  EXPECT_FALSE(Server.Player().Of<Samples::CampaignProgress>()->Stages.empty());

  Kestrix::Pandrel::PandrelCheatCommandInterop::CheatCommandHandler("level 12");
  EXPECT_TRUE(App->FramesUntil([] { return The<InventoryFacade>()->PlayerExperience.Level == 12; }));
  Tap("Found an alliance");
  EXPECT_TRUE(App->FramesUntil([] { return !IsHome(); }));  // the game is restarting
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(The<AllianceFacade>()->IsPlayerInAlliance());

  Engine::Input::PressKey("[");
  App->FramesUntil([] { return CanTap("Next page"); });
  Tap("Next page");
  Tap("Next page");
  Tap("Must update");
  Engine::Input::PressKey("[");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("FORCE_UPDATE"); }));
}

TEST_F(MenuTest, AllTowerStagesCanBeUnlocked) {
  Open();
  Tap("Next page");
  Wait();
  const auto towers = The<EnduranceTowerFacade>();
  const std::string event = towers->GetMainEnduranceTowerEvent()->Id();
  const auto isOpen = [&] {
    const auto state = towers->GetCachedState(event);
    return state && !state->CacheOutdated && state->AllStagesAvailable;
  };
  Tap("Toggle Stages Enabled\n(Standard)");
  EXPECT_TRUE(App->FramesUntil(isOpen));
  Tap("Toggle Stages Enabled\n(All Unlocked)");
  EXPECT_TRUE(App->FramesUntil([&] { return !isOpen() && !towers->GetCachedState(event)->CacheOutdated; }));
  Tap("Tower: all are out");
  EXPECT_TRUE(App->FramesUntil([&] { return !towers->GetCachedState(event)->PlayerCollection.empty(); }));
}

TEST_F(MenuTest, TheDaysOfLoginCalendarsCanBeSet) {
  Server.World().Of<Samples::LoginCalendars>()->AreOpen = true;
  Open();
  Unfold("All Calendars");
  Take("Apply to all calendars", 3);
  for (const auto& calendar : The<LoginCalendarFacade>()->GetCalendars()) {
    if (!calendar->IsOnSale) EXPECT_EQ(calendar->LastClaimIndex, 2) << calendar->Name;
  }

  Unfold("LoginCalendars");
  for (auto* row : Engine::Scenes::FindAll<DebugGenericItemView>()) {
    if (row->Type == EGenericItemType::LoginCalendar) row->ManualSetRequiredAmount("2");
  }
  Take("Apply all selected days");
  for (const auto& calendar : The<LoginCalendarFacade>()->GetCalendars()) {
    if (!calendar->IsOnSale) EXPECT_EQ(calendar->LastClaimIndex, 1) << calendar->Name;
  }
}

TEST_F(MenuTest, TheMenuShowsItsPagesInOrder) {
  Open();
  EXPECT_TRUE(CanTap("Currency"));
  Tap("Next page");
  Wait();
  EXPECT_TRUE(CanTap("Restart the game"));
  Tap("Next page");
  Wait();
  EXPECT_TRUE(CanTap("Debug Log Viewer (disabled)"));
  Tap("Next page");
  Wait();
  EXPECT_TRUE(CanTap("Upgrade"));
  Tap("Next page");
  Wait();
  EXPECT_TRUE(CanTap("Time strip for films"));
  Tap("Next page");
  EXPECT_TRUE(CanTap("COLLECTION_STATS"));
}

TEST_F(MenuTest, WithoutCheatsTheMenuGivesNothing) {
  Open(false);
  const int32_t gold = The<InventoryFacade>()->Currency.Gold;
  Unfold("Currency");
  Take("(gold)", 7);
  EXPECT_EQ(The<InventoryFacade>()->Currency.Gold, gold);
}

}  // namespace
}  // namespace Quib
