// Setting the level of many characters at once.
#include "app/samples/server/Cheats.h"
#include "engine/ui/Controls.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Debug/Attributes/DebugAttributesViewModel.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

// Drives the developers' page for character levels through its controls and checks the results in
// its view model and in the characters themselves. Open starts the game and turns the debug pages
// until the one with Upgrade is reached. Editor looks up the view model on each call, so it needs
// that page to exist. Selection and filtering are separate states of an item, which Count reads
// independently.
struct AttributesTest : StartedGame {
  void Open() {
    Start();
    ASSERT_TRUE(GoHome());
    Samples::HandleCheats(Server);
    Engine::Input::PressKey("[");
    App->FramesUntil([] { return CanTap("Next page"); });
    while (!CanTap("Upgrade")) {
      Tap("Next page");
      Wait();
    }
  }
  static DebugAttributesViewModel& Editor() { return *Engine::Scenes::FindAll<DebugAttributesViewModel>().at(0); }
  // Takes a pointer to a member function, so the same loop can count selected or enabled items.
  static size_t Count(bool (DebugAttributesItemData::*is)() const) {
    return size_t(std::ranges::count_if(Editor().Items.Value(), [is](const auto& item) { return (*item.*is)(); }));
  }
  // Replaces the text in each input found, so a second search doesn't add to the first.
  static void Find(const std::string& name) {
    for (auto* input : Engine::Scenes::FindAll<Engine::TextInput>()) {
      input->SetText("", true);
      input->Type(name);
    }
    Wait();
  }
};

TEST_F(AttributesTest, SelectedCharactersAreUpgradedEvenIfFilteredOut) {
  Open();
  const auto& items = Editor().Items.Value();
  const auto missing = std::ranges::find_if(items, [](const auto& item) { return !item->Character->Unlocked(); });
  ASSERT_NE(missing, items.end());
  // Kept apart from the list item, because the checks after the upgrade need the character and no
  // longer the list.
  const auto character = (*missing)->Character;
  Tap("Nobody");
  Wait();
  EXPECT_EQ(Count(&DebugAttributesItemData::Selected), 0u);
  // Leaves out the first byte of the name, so the search must also match inside a name.
  Find((*missing)->LocalizedName.substr(1));
  Tap((*missing)->LocalizedName);
  Wait();
  Find("nobody has this name");
  EXPECT_EQ(Count(&DebugAttributesItemData::Enabled), 0u);
  EXPECT_EQ(Count(&DebugAttributesItemData::Selected), 1u);

  for (auto* slider : Engine::Scenes::FindAll<Engine::Slider>()) {
    if (slider->Owner().Name == "LevelSlider") slider->SetValue(9);
  }
  std::string reported;
  // Appends each reported identifier, so a second message would make the text differ from the
  // single expected one. It refers to a local variable and therefore has to be removed before the
  // test ends.
  const Engine::Callback<void(const NewCharacterUnlockedMessage&)> listener =
      [&](const NewCharacterUnlockedMessage& message) { reported += message.NewItem->ItemId; };
  Morvent::MessageRouter::AddListener<NewCharacterUnlockedMessage>(listener);
  Tap("Upgrade");
  EXPECT_TRUE(App->FramesUntil([] { return Editor().CanInteract.Value(); }));
  Morvent::MessageRouter::RemoveListener<NewCharacterUnlockedMessage>(listener);
  EXPECT_EQ(reported, character->GameItemId());
  EXPECT_TRUE(character->Unlocked());
  EXPECT_EQ(character->Level(), 9);
}

TEST_F(AttributesTest, TheListCanBeFilteredByRegionAndBosses) {
  Open();
  const size_t all = Count(&DebugAttributesItemData::Enabled);
  Tap("Region");
  Wait();
  Tap("THE NORTH");
  Wait();
  const size_t ofNorth = Count(&DebugAttributesItemData::Enabled);
  EXPECT_TRUE(ofNorth > 0 && ofNorth < all) << ofNorth << " of " << all;
  EXPECT_EQ(*Editor().GetRegionOption().As<int32_t>(), 1);
  // An option out of range must change nothing: the count stays that of region 1. Option 0 then
  // lifts the restriction.
  Editor().SetRegionOption(99);
  EXPECT_EQ(Count(&DebugAttributesItemData::Enabled), ofNorth);
  Editor().SetRegionOption(0);
  Tap("Bosses, too");
  Wait();
  EXPECT_GE(Count(&DebugAttributesItemData::Enabled), all);
  Tap("Nobody");
  Wait();
  Tap("All of his");
  Wait();
  // After Nobody has cleared the selection, exactly the unlocked characters must be selected,
  // bosses included.
  for (const auto& item : Editor().Items.Value()) EXPECT_EQ(item->Selected(), item->Character->Unlocked());
}

}  // namespace
}  // namespace Quib
