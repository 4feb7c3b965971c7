#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Common/Storage/FileIO.h"
#include "source/Features/Arena/ArenaBattleScriptJsonParser.h"

namespace Quib {

struct JsonFileConversion : IDownloadableAssetConversion<std::shared_ptr<ArenaBattleScriptDto>> {
  std::shared_ptr<ArenaBattleScriptDto> Convert(const Engine::Bytes& data) const override {
    return ArenaBattleScriptJsonParser::FromJson(FileIO::TextOf(data));
  }
  void Unload(const std::shared_ptr<ArenaBattleScriptDto>&) const override {}
  bool RequiresMainThread() const override { return false; }
};

const IDownloadableAssetConversion<std::shared_ptr<ArenaBattleScriptDto>>&
DownloadableAssetConversion::ToBattleScript() {
  static const JsonFileConversion conversion;
  return conversion;
}

}  // namespace Quib
