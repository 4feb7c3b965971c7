#include "sdk/canvas/SpriteSwapStorage.h"

#include "sdk/assets/AssetsPackage.h"

namespace Kestrix::Canvas {

DESCRIBE(SpriteSwapModel, void, id, default_resource_key, pressed_resource_key, hover_resource_key,
         disabled_resource_key);

SpriteSwap SpriteSwapStorage::GetSpriteSwap(const SpriteSwapModel& spriteSwapData, ButtonType buttonType) {
  const std::string& id = spriteSwapData.id;
  if (!id.empty()) {
    if (!_swaps.contains(id)) {
      if (SpriteSwap loaded = Load(spriteSwapData); loaded.Default) _swaps[id] = loaded;
    }
    if (auto found = _swaps.find(id); found != _swaps.end()) return found->second;
  }
  auto otherwise = _swaps.find(_defaults[buttonType]);
  return otherwise == _swaps.end() ? SpriteSwap() : otherwise->second;
}

SpriteSwap SpriteSwapStorage::Load(const SpriteSwapModel& spriteSwapData) {
  auto load = [this](const std::string& key) {
    auto sprite = Assets::AssetsPackage::AssetsApi->GetSprite(key);
    _loadedKeys.insert(key);
    return sprite;
  };
  auto loadIfGiven = [&](const std::string& key) { return key.empty() ? Engine::Ref<Engine::Sprite>() : load(key); };
  return {.Pressed = loadIfGiven(spriteSwapData.pressed_resource_key),
          .Hover = loadIfGiven(spriteSwapData.hover_resource_key),
          .Disabled = loadIfGiven(spriteSwapData.disabled_resource_key),
          .Default = load(spriteSwapData.default_resource_key)};
}

}  // namespace Kestrix::Canvas
