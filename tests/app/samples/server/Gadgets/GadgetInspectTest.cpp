// How a character's gadgets are shown in battles, and on the portraits of the collection.
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/Inspect/GadgetsToonInspectPopupViewModel.h"
#include "source/Features/Gadgets/Inventory/GadgetsTopBarToggleViewModel.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct GadgetInspectTest : PlayedModes {
  GadgetInspectTest() { UnseenBattle::IsStageSeen = true; }
  ~GadgetInspectTest() override { UnseenBattle::IsStageSeen = false; }
  void SetUp() override {
    PlayedModes::SetUp();
    ASSERT_TRUE(App->FramesUntil([] { return The<GadgetService>()->IsListGadgetsRequestDone; }));
  }
  static void Wear(std::initializer_list<const char*> ids) {
    for (int32_t slot = 0; const char* id : ids) The<GadgetService>()->Equip(slot++, id, "chief");
  }
  static void Hold(Engine::Vector2 position) {
    Engine::Input::Press(position);
    Wait(1);
    Engine::Input::Release();
    Wait();
  }
};

TEST_F(GadgetInspectTest, HoldingAFighterShowsItsGadgets) {
  static constexpr const char* hint = "Hold a fighter to see their gadgets";
  Wear({"my_gadget_3", "my_gadget_6", "my_gadget_epic", "my_gadget_1"});  // two of thunder, one of storm, one of guard
  ModePlayer::Team = {"chief", "judge"};
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(hint); }, 5000)) << Texts();
  Wait(2);
  Morvent::MessageRouter::RaiseMessage(EnterVadovCameraMessage());
  Wait();
  EXPECT_FALSE(CanRead(hint));
  Morvent::MessageRouter::RaiseMessage(ExitVadovCameraMessage());
  Wait();
  EXPECT_TRUE(CanRead(hint));

  Hold({405, 300});
  EXPECT_TRUE(CanRead("Chief") && CanRead("On your side") && CanRead("His hits are harder to dodge.")) << Texts();
  const auto& popup = *Engine::Scenes::FindAll<GadgetsToonInspectPopupViewModel>().at(0);
  EXPECT_EQ(popup.CharacterGadgets->size(), 4u);
  std::string sets;
  for (const auto& set : popup.GadgetSetDescriptionItemContexts.Value()) {
    sets += set.GadgetSet->Name() + std::to_string(set.CurrentCount) + std::to_string(set.CurrentBaseCount) +
            std::to_string(set.CharacterInjectedSkills.size()) + " ";
  }
  EXPECT_EQ(sets, "storm300 thunder231 guard100 ");
  PressBackKey();
  Wait();
  EXPECT_FALSE(CanRead(hint));

  Hold({990, 300});
  EXPECT_TRUE(CanRead("Ash") && CanRead("Against you") && CanRead("No gadgets in this battle.")) << Texts();
  The<NewVadovFacade>()->VadovMaestro->SurrenderBattle();
  EXPECT_TRUE(App->FramesUntil([] { return !Shows("TOON_GADGET_INSPECT_POPUP"); }));
}

TEST_F(GadgetInspectTest, EachScreenRemembersWhetherPortraitsShowGadgets) {
  Tap("Heroes");
  Wait(1);
  EXPECT_TRUE(GadgetsTopBarToggleViewModel::GetToggleState());
  Tap("Gadgets shown");
  Wait();
  EXPECT_TRUE(CanRead("Gadgets hidden") && !GadgetsTopBarToggleViewModel::GetToggleState());
  Tap("Teams");
  Wait(1);
  EXPECT_TRUE(CanRead("Gadgets shown") && GadgetsTopBarToggleViewModel::GetToggleState());
  Tap("Heroes");
  Wait(1);
  EXPECT_TRUE(CanRead("Gadgets hidden"));
  Tap("Home");
  Wait(1);
  EXPECT_FALSE(CanRead("Gadgets hidden"));
  EXPECT_FALSE(GadgetsTopBarToggleViewModel::GetToggleState());
}

}  // namespace
}  // namespace Quib
