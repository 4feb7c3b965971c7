/*
 * Turns downloaded bytes into a texture and destroys it again when the request is unloaded.
 */
#include "engine/core/Error.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "source/Common/Downloads/DownloadableAsset.h"

namespace Quib {

struct Texture2DConversion : IDownloadableAssetConversion<Engine::Ref<Engine::Texture>> {
  Engine::Ref<Engine::Texture> Convert(const Engine::Bytes& data) const override {
    auto texture = Engine::CreateAsset<Engine::Texture>();
    texture->Format = "ASTC_4x4";
    texture->IsReadable = false;
    if (texture->Decode(data)) return texture;
    // The texture hasn't been handed to anyone yet, so it has to be destroyed here before the
    // throw.
    Engine::Destroy(texture);
    throw Engine::FormatError("The download isn't a picture.");
  }
  void Unload(const Engine::Ref<Engine::Texture>& asset) const override { Engine::Destroy(asset); }
  // Makes the queue convert during delivery instead of in the background.
  bool RequiresMainThread() const override { return true; }
};

const IDownloadableAssetConversion<Engine::Ref<Engine::Texture>>& DownloadableAssetConversion::ToTexture2D() {
  // Requests keep a reference to the conversion, so it has to outlive this call.
  static const Texture2DConversion conversion;
  return conversion;
}

}  // namespace Quib
