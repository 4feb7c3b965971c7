#pragma once

#include <map>
#include <set>

#include "engine/render/Texture.h"
#include "sdk/canvas/CanvasPackage.h"

namespace Kestrix::Canvas {

// The pictures of a button in a layout, given by file names.
struct SpriteSwapModel {
  std::string id, default_resource_key, pressed_resource_key, hover_resource_key, disabled_resource_key;
  RECORD(SpriteSwapModel)
};

// Stores sets of button pictures by name, from layouts and from the game.
class SpriteSwapStorage : public Engine::Object {
 public:
  // Returns the set with that name, which is created if necessary, otherwise the default set for the button type; empty
  // if neither has pictures.
  SpriteSwap GetSpriteSwap(const SpriteSwapModel& spriteSwapData, ButtonType buttonType);
  void AddSpriteSwap(const std::string& spriteSwapId, const SpriteSwap& spriteSwap) {
    _swaps.emplace(spriteSwapId, spriteSwap);
  }
  void DeleteSpriteSwap(const std::string& spriteSwapId) { _swaps.erase(spriteSwapId); }
  void SetDefaultButton(ButtonType buttonType, const std::string& spriteSwapId) {
    _defaults[buttonType] = spriteSwapId;
  }
  // True if the picture belongs to a set, which remains after the layout is closed.
  bool IsResourceInSpriteSwapStorage(const std::string& resourceKey) const { return _loadedKeys.contains(resourceKey); }

 private:
  SpriteSwap Load(const SpriteSwapModel& spriteSwapData);

  std::map<std::string, SpriteSwap> _swaps;
  std::map<ButtonType, std::string> _defaults;
  std::set<std::string> _loadedKeys;
};

// The font of texts without their own, and the pictures inside texts.
struct FontData : Engine::Object {
  Engine::Ref<Engine::Font> DefaultFont;
  Engine::Ref<Engine::Atlas> Sprites;
};

}  // namespace Kestrix::Canvas
