#include "sdk/assets/AssetImporters.h"

namespace Kestrix::Assets {

Engine::Ref<Engine::Sprite> SpriteImporter::Make(const Engine::Bytes& assetData, const std::string& assetKey) {
  auto texture = _settings ? Engine::CopyAsset(_settings) : Engine::CreateAsset<Engine::Texture>();
  texture->Name = assetKey;
  if (texture->Decode(assetData)) return Engine::Sprite::Of(texture);
  Engine::Destroy(texture);
  return {};
}

void SpriteImporter::Free(Engine::Sprite& sprite) {
  Engine::Destroy(sprite.Texture);
  Engine::Destroy(sprite);
}

}  // namespace Kestrix::Assets
