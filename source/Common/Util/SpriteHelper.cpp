#include "source/Common/Util/SpriteHelper.h"

namespace Quib {

Engine::Ref<Engine::Sprite> SpriteHelper::CreateSprite(const Engine::Ref<Engine::Texture>& texture) {
  return texture ? Engine::Sprite::Of(texture) : nullptr;
}

Engine::Ref<Engine::Sprite> SpriteHelper::CreateSpriteFromAsset(const Engine::Ref<Engine::Object>& assetObj) {
  if (auto sprite = assetObj.As<Engine::Sprite>()) return sprite;
  return CreateSprite(assetObj.As<Engine::Texture>());
}

bool SpriteHelper::TryLoadSpriteFromAsset(const Engine::Ref<Engine::Object>& asset, const std::string& spriteName,
                                          Engine::Ref<Engine::Sprite>& result) {
  if (auto atlas = asset.As<Engine::Atlas>()) {
    result = atlas->Find(spriteName);
    return true;
  }
  result = CreateSpriteFromAsset(asset);
  return bool(result);
}

Engine::Ref<Engine::Texture> SpriteHelper::GetTextureFromAsset(const Engine::Ref<Engine::Object>& asset) {
  if (auto sprite = asset.As<Engine::Sprite>()) return sprite->Texture;
  return asset.As<Engine::Texture>();
}

}  // namespace Quib
