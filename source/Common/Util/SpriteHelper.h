#pragma once

#include <string>

#include "engine/render/Texture.h"

namespace Quib {

// Gets sprites from any loaded asset: a sprite, a texture or an atlas.
struct SpriteHelper {
  static Engine::Ref<Engine::Sprite> CreateSprite(const Engine::Ref<Engine::Texture>& texture);  // the whole of it
  static Engine::Ref<Engine::Sprite> CreateSpriteFromAsset(const Engine::Ref<Engine::Object>& assetObj);
  // Also returns true for an atlas without such a sprite.
  static bool TryLoadSpriteFromAsset(const Engine::Ref<Engine::Object>& asset, const std::string& spriteName,
                                     Engine::Ref<Engine::Sprite>& result);
  static Engine::Ref<Engine::Texture> GetTextureFromAsset(const Engine::Ref<Engine::Object>& asset);
};

}  // namespace Quib
