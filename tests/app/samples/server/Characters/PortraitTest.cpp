// The discs with characters' portraits, and the badge for their gadgets.
#include "engine/assets/Resources.h"
#include "engine/ui/Graphic.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/Characters/Portraits/WornGadgets.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gadgets/Inventory/GadgetsTopBarToggleViewModel.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct PortraitTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  static std::shared_ptr<CharacterDataInfo> CharacterOf(const std::string& id) {
    return The<CharacterFacade>()->GetCharacterByGameItemId(id);
  }
};

TEST_F(PortraitTest, ADiscShowsOnlyItsCurrentCharacter) {
  auto& disc = Engine::SceneObject::Create("disc").Add<CharacterTazoViewModel>();
  const auto show = [&](const Engine::Any& data) {
    disc.SetData(data);
    disc.OnShow();
    return Engine::Format("{0} level {1} unlocked {2} owned {3} pieces '{4}' flagged {5}", disc.GameItemName.Value(),
                          disc.Level.Value(), disc.Unlocked.Value(), disc.HasCharacter.Value(),
                          disc.OwnedAndNeededAmountString.Value(), disc.Flagged.Value());
  };
  const auto chief = CharacterOf("chief"), frost = CharacterOf("frost");
  ASSERT_TRUE(chief->Unlocked());
  ASSERT_FALSE(frost->Unlocked());
  EXPECT_EQ(show(CharacterEntry{chief, true}), "chief level 3 unlocked True owned True pieces '25/20' flagged True");
  EXPECT_GT(disc.Power.Value(), 0);
  EXPECT_EQ(show(frost), "frost level 0 unlocked False owned False pieces '4/10' flagged False");
  EXPECT_EQ(disc.Power.Value(), 0);
  EXPECT_TRUE(disc.SkinModel.Value().IsLocked);
  EXPECT_EQ(show(std::make_shared<GICharacterAttributeData>(frost->GameItem, CharacterProgress{.Level = 9})),
            "frost level 9 unlocked True owned False pieces '' flagged False");
  EXPECT_EQ(show("nobody"), " level 0 unlocked False owned False pieces '' flagged False");
  EXPECT_FALSE(disc.CharacterGameItem.Value());

  show(chief);
  disc.ShowCharacterStatsScreen();
  EXPECT_EQ(The<CollectionFacade>()->GetSelectedCharacterInfo(), chief);
}

TEST_F(PortraitTest, ADiscsFrameShowsOnlyItsCurrentCharactersEvolution) {
  const auto original = Engine::Resources::Read<Engine::SceneObject>(
      R"({ "type": "Template", "copy": "Assets/Features/Characters/disc.template" })");
  auto& object = Engine::Copy(*original);
  auto& disc = *object.Find<CharacterTazoViewModel>();
  const auto& frame = *object.Find<Engine::Image>();
  const auto show = [&](const Engine::Any& data) {
    disc.SetData(data);
    disc.OnShow();
    return frame.Sprite->Name;
  };
  const auto enemy = [](int32_t evolution) {
    return std::make_shared<GICharacterAttributeData>(CharacterOf("frost")->GameItem,
                                                      CharacterProgress{.Evolution = evolution});
  };
  EXPECT_EQ(show(enemy(1)), "disc");
  EXPECT_EQ(show(enemy(3)), "disc_3");
  EXPECT_EQ(show(enemy(30)), "disc_5");
  const Engine::Color epic = frame.Color;
  EXPECT_EQ(show("nobody"), "disc");
  EXPECT_NE(frame.Color, epic);
}

struct Wearer : WornGadgets {
  using WornGadgets::HideGadgets;
  using WornGadgets::ShowGadgets;
};

TEST_F(PortraitTest, TheGadgetSwitchIsRememberedForEachScreen) {
  auto& ui = Morvent::UIManager::Instance();
  ui.RegisterState(20, "ROSTER");
  ui.RegisterState(21, "TEAMS");
  auto scene = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "name": "Switch",
    "GadgetsTopBarToggleManager": { "_toggleOnUIStatesMap": [
      { "UIState": "ROSTER", "Position": [10, 0] }, { "UIState": "TEAMS", "CurrentToggleState": true } ] },
    "GadgetsTopBarToggleViewModel": { "_gadgetsTopBarToggleManager": "#Switch" } })");
  Wearer early;
  early.ShowGadgets("chief");
  EXPECT_FALSE(early.GadgetSetToggleState) << "there is no switch yet";
  auto& button = *Engine::Copy(scene).Find<GadgetsTopBarToggleViewModel>();
  ui.ChangeState("ROSTER");
  App->Frame();
  button.OnShow();
  EXPECT_EQ(button.ToggleLabel.Value(), Localized("label_off"));
  button.ToggleClick();
  EXPECT_EQ(button.ToggleLabel.Value(), Localized("label_on"));
  EXPECT_TRUE(early.GadgetSetToggleState);
  {
    Wearer gone;
    gone.ShowGadgets("chief");
    EXPECT_TRUE(gone.GadgetSetToggleState);
  }
  early.HideGadgets();
  button.ToggleClick();
  EXPECT_FALSE(early.GadgetSetToggleState);

  ui.ChangeState("TEAMS");
  App->Frame();
  EXPECT_TRUE(GadgetsTopBarToggleViewModel::GetToggleState());
  EXPECT_EQ(button.ToggleLabel.Value(), Localized("label_on"));
  ui.DisableLayer(21);
  App->Frame();
  EXPECT_FALSE(GadgetsTopBarToggleViewModel::GetToggleState());
}

}  // namespace
}  // namespace Quib
