#include "engine/core/Error.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Common/Storage/FileIO.h"
#include "source/Features/Arena/ArenaBattleScriptJsonParser.h"

namespace Quib {

struct Texture2DConversion : IDownloadableAssetConversion<Engine::Ref<Engine::Texture>> {
  Engine::Ref<Engine::Texture> Convert(const Engine::Bytes& data) const override {
    auto texture = Engine::CreateAsset<Engine::Texture>();
    texture->Format = "ASTC_4x4";
    texture->IsReadable = false;
    if (texture->Decode(data)) return texture;
    Engine::Destroy(texture);
    throw Engine::FormatError("The download is no picture.");
  }
  void Unload(const Engine::Ref<Engine::Texture>& asset) const override { Engine::Destroy(asset); }
  bool RequiresMainThread() const override { return true; }
};

struct JsonFileConversion : IDownloadableAssetConversion<std::shared_ptr<ArenaBattleScriptDto>> {
  std::shared_ptr<ArenaBattleScriptDto> Convert(const Engine::Bytes& data) const override {
    return ArenaBattleScriptJsonParser::FromJson(FileIO::TextOf(data));
  }
  void Unload(const std::shared_ptr<ArenaBattleScriptDto>&) const override {}
  bool RequiresMainThread() const override { return false; }
};

const IDownloadableAssetConversion<Engine::Ref<Engine::Texture>>& DownloadableAssetConversion::ToTexture2D() {
  static const Texture2DConversion conversion;
  return conversion;
}
const IDownloadableAssetConversion<std::shared_ptr<ArenaBattleScriptDto>>&
DownloadableAssetConversion::ToBattleScript() {
  static const JsonFileConversion conversion;
  return conversion;
}

}  // namespace Quib
