/*
 * Checks that ClosePopup, called on a node inside a popup's view, hides the shown state of that
 * view and leaves the others alone. The view names two states on different layers. UIManager is
 * one shared instance, so each case first disables the layers, then shows its states in order,
 * closes once and compares what remains.
 */
#include "source/Game/Dialogs/ClosePopup.h"

#include <gtest/gtest.h>

#include "engine/ui/UiRect.h"
#include "framework/UI/UIManager.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

TEST(ClosePopupTest, APopupClosesOnAnyLayerWithoutClosingOthers) {
  using States = std::vector<std::string>;
  const struct {
    States Shown, Left;
  } cases[] = {{{"HOME", "RULES"}, {"HOME"}},
               {{"HOME", "RULES_IN_BATTLE"}, {"HOME"}},
               {{"HOME", "RULES", "NEWS"}, {"HOME", "NEWS"}},  // another popup has replaced it
               {{"HOME", "NEWS", "RULES_IN_BATTLE"}, {"HOME", "NEWS"}},
               {{"HOME"}, {"HOME"}}};
  TestScene scene;
  scene.Load(R"({ "name": "Rules", "ViewConfiguration": { "_showOnStateList": ["RULES", "RULES_IN_BATTLE"] },
                  "children": [{ "name": "Close", "UiRect": {} }] })");
  scene.App->Frame();
  auto& screens = Morvent::UIManager::Instance();
  // RULES and NEWS share layer 1, so showing NEWS after RULES replaces it, while RULES_IN_BATTLE
  // has its own layer and stays beside NEWS.
  const std::pair<int32_t, const char*> states[] = {{0, "HOME"}, {1, "RULES"}, {1, "NEWS"}, {7, "RULES_IN_BATTLE"}};
  for (const auto& [layer, state] : states) screens.RegisterState(layer, state);
  for (const auto& [shown, left] : cases) {
    for (const int32_t layer : {0, 1, 7}) screens.DisableLayer(layer);
    for (const std::string& state : shown) screens.ChangeState(state);
    ClosePopup(scene.Find<Engine::UiRect>("Close"));
    EXPECT_EQ(screens.CurrentStates(), left);
  }
}

}  // namespace
}  // namespace Quib
