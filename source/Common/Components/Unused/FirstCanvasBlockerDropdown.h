#pragma once

#include <optional>

#include "engine/ui/Controls.h"
#include "source/Common/Localization/FontLocalizer.h"

namespace Quib {

// A drop-down that closes at a tap anywhere on the screen, however deep in nested canvases it stands. Its texts have
// the fonts of the player's language.
class FirstCanvasBlockerDropdown : public Engine::DropDown {
 public:
  void HandleSceneStart() override;
  Engine::Ref<Engine::SceneObject> CreateBlocker(Engine::Canvas& rootCanvas) override;

 private:
  std::optional<FontLocalizer> _itemFontLocalizer, _captionFontLocalizer;
  DESCRIBED(FirstCanvasBlockerDropdown)
};

}  // namespace Quib
