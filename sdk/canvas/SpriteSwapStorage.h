#pragma once

#include <map>
#include <set>

#include "engine/render/Texture.h"
#include "sdk/canvas/CanvasPackage.h"

namespace Kestrix::Canvas {

// The pictures that a button of a layout brings, by the names of their files.
struct SpriteSwapModel {
  std::string id, default_resource_key, pressed_resource_key, hover_resource_key, disabled_resource_key;
  RECORD(SpriteSwapModel)
};

// How buttons look: sets of pictures by name, from layouts and the game.
class SpriteSwapStorage : public Engine::Object {
 public:
  // The set of that name, made when it is new, else the default one of that type. Empty: none of them has pictures.
  SpriteSwap GetSpriteSwap(const SpriteSwapModel& spriteSwapData, ButtonType buttonType);
  void AddSpriteSwap(const std::string& spriteSwapId, const SpriteSwap& spriteSwap) {
    _swaps.emplace(spriteSwapId, spriteSwap);
  }
  void DeleteSpriteSwap(const std::string& spriteSwapId) { _swaps.erase(spriteSwapId); }
  void SetDefaultButton(ButtonType buttonType, const std::string& spriteSwapId) {
    _defaults[buttonType] = spriteSwapId;
  }
  // Its picture belongs to a set, which outlives the layout.
  bool IsResourceInSpriteSwapStorage(const std::string& resourceKey) const { return _loadedKeys.contains(resourceKey); }

 private:
  SpriteSwap Load(const SpriteSwapModel& spriteSwapData);

  std::map<std::string, SpriteSwap> _swaps;
  std::map<ButtonType, std::string> _defaults;
  std::set<std::string> _loadedKeys;
};

// What texts use that bring no font of their own, and the pictures inside texts.
struct FontData : Engine::Object {
  Engine::Ref<Engine::Font> DefaultFont;
  Engine::Ref<Engine::Atlas> Sprites;
};

}  // namespace Kestrix::Canvas
