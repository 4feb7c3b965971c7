#include "app/samples/game/GameBundles.h"

#include "engine/assets/Bundle.h"
#include "engine/core/Json.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Content/BundleContentIO.h"
#include "source/Game/BattleData/BattleDataImporter.h"
#include "source/Game/Catalogue/GameItemSetup.h"
#include "source/Game/Catalogue/RegionSetup.h"

namespace Quib {

using Types = BundleEntry::Types;

static void Publish(ContentHost& host, const std::string& version, Types type,
                    const std::map<std::string, std::vector<std::string>>& assetsByBundle, const std::string& folder) {
  BundleEntryListContainer list;
  for (const auto& [name, assets] : assetsByBundle) {
    Engine::Bundle::Pack(folder + "/bundle", assets);
    const Engine::Bytes bundle = Engine::Files::ReadBytes(folder + "/bundle");
    host.Serve(ContentHost::BundleFolder(type, version) + name, {{bundle.begin(), bundle.end()}});
    auto entry = std::make_shared<BundleEntry>(name, Engine::Crc32(bundle), Engine::Crc32(bundle), version);
    entry->Status = BundleEntry::Statuses::InitialContent;
    entry->Size = int32_t(bundle.size());
    list.BundleEntryList.push_back(entry);
  }
  host.PublishList(type, version, Engine::Json::Write(list));
}

void PublishBundles(ContentHost& host, const std::string& version, const std::string& battleFolder) {
  const std::string folder = (std::filesystem::temp_directory_path() / Engine::Uuid()).string();
  const std::string regions = AssetBundlePaths::AssetPathToBundleName(RegionSetup::Path);
  const std::string icons = AssetBundlePaths::AssetPathToBundleName(GameItemSetup::Path);
  const std::string manifest = folder + "/" + AssetBundlePaths::MainAssetBundleManifestName + ".asset";
  Engine::Files::Write(
      manifest, R"({ "type": "BundleManifest", "Bundles": { ")" + regions + R"(": [], ")" + icons + R"(": [] } })");
  Publish(host, version, Types::AssetBundles,
          {{AssetBundlePaths::MainAssetBundleName, {manifest}},
           {regions, {RegionSetup::Path}},
           {icons, {AssetBundleResources::AppendAssetPath(GameItemSetup::Path)}}},
          folder);
  auto battle = BattleDataImporter::Import(battleFolder, folder + "/battle");
  Publish(host, version, Types::SkillsBundles, {{"staticcontent/skillbundle", battle.Skills}}, folder);
  Publish(host, version, Types::StatsBundles, {{"staticcontent/statsbundle", battle.Stats}}, folder);
  Publish(host, version, Types::FtueBundles,
          {{AssetBundlePaths::FTUE_BUNDLE_PATH, {"Assets/Samples/game/ftue_models.asset"}}}, folder);
  Engine::Files::Delete(folder);
}

void MakePackage(const std::string& folder) {
  const std::string texts = Engine::Files::ReadText("Assets/Samples/game/texts.csv");
  for (const std::string name : {"en_US", "en_US_liveops"}) {
    Engine::Files::Write(folder + "/Localization/" + name + ".version", "0");
    Engine::Files::Write(folder + "/Localization/Content/" + name + ".tgz",
                         ContentHost::Archive("data/" + name + ".csv", texts));
  }
}

}  // namespace Quib
