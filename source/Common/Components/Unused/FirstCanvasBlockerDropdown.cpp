/*
 * Replaces the fonts of the items and the caption before the base class starts, and hands the
 * blocker the last canvas found above the object, or the given root if there is none.
 */
#include "source/Common/Components/Unused/FirstCanvasBlockerDropdown.h"

namespace Quib {

DESCRIBE(FirstCanvasBlockerDropdown, Engine::DropDown);

void FirstCanvasBlockerDropdown::HandleSceneStart() {
  _itemFontLocalizer.emplace(ItemCaption).CheckAndReplaceFont();
  _captionFontLocalizer.emplace(Caption).CheckAndReplaceFont();
  DropDown::HandleSceneStart();
}

Engine::Ref<Engine::SceneObject> FirstCanvasBlockerDropdown::CreateBlocker(Engine::Canvas& rootCanvas) {
  const auto canvases = Owner().FindAllAbove<Engine::Canvas>(false);
  return DropDown::CreateBlocker(canvases.empty() ? rootCanvas : *canvases.back());
}

}  // namespace Quib
