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
                    const std::map<std::string, std::vector<std::string>>& assetsByBundle) {
  BundleEntryListContainer list;
  for (const auto& [name, assets] : assetsByBundle) {
    const Engine::Bytes bundle = Engine::Bundle::Packed(assets);
    host.Serve(ContentHost::BundleFolder(type, version) + name, {{bundle.begin(), bundle.end()}});
    auto entry = std::make_shared<BundleEntry>(name, Engine::Crc32(bundle), Engine::Crc32(bundle), version);
    const bool isOptional = name.starts_with("ui/icons/") || name.starts_with("characters/");  // fetched when asked for
    entry->Status = isOptional ? BundleEntry::Statuses::OptionalContent : BundleEntry::Statuses::InitialContent;
    entry->Size = int32_t(bundle.size());
    list.BundleEntryList.push_back(entry);
  }
  host.PublishList(type, version, Engine::Json::Write(list));
}

// A bundle for each icon and each character: the game asks for them by their paths.
static std::map<std::string, std::vector<std::string>> Pictures() {
  std::map<std::string, std::vector<std::string>> bundles;
  for (const char* folder : {"Assets/UI/Icons", "Assets/characters"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      const std::string path = file.path().generic_string();
      const bool isPart = path.starts_with("Assets/characters") && file.path().extension() == ".svg";
      if (file.is_regular_file() && !isPart) bundles[AssetBundlePaths::AssetPathToBundleName(path)] = {path};
    }
  }
  return bundles;
}

void PublishBundles(ContentHost& host, const std::string& version, const std::string& battleFolder) {
  const std::string folder = (std::filesystem::temp_directory_path() / Engine::Uuid()).string();
  const std::string regions = AssetBundlePaths::AssetPathToBundleName(RegionSetup::Path);
  const std::string icons = AssetBundlePaths::AssetPathToBundleName(GameItemSetup::Path);
  const std::string manifest = folder + "/" + AssetBundlePaths::MainAssetBundleManifestName + ".asset";
  auto bundles = Pictures();
  bundles[regions] = {RegionSetup::Path};
  bundles[icons] = {AssetBundleResources::AppendAssetPath(GameItemSetup::Path)};
  std::string names;
  for (const auto& [name, assets] : bundles) names += (names.empty() ? "\"" : ", \"") + name + "\": []";
  Engine::Files::Write(manifest, R"({ "type": "BundleManifest", "Bundles": { )" + names + " } }");
  bundles[AssetBundlePaths::MainAssetBundleName] = {manifest};
  Publish(host, version, Types::AssetBundles, bundles);
  auto battle = BattleDataImporter::Import(battleFolder, folder + "/battle");
  Publish(host, version, Types::SkillsBundles, {{"staticcontent/skillbundle", battle.Skills}});
  Publish(host, version, Types::StatsBundles, {{"staticcontent/statsbundle", battle.Stats}});
  Publish(host, version, Types::FtueBundles,
          {{AssetBundlePaths::FTUE_BUNDLE_PATH, {"Assets/Samples/game/ftue_models.asset"}}});
  Engine::Files::Delete(folder);
}

std::string AllTexts() {
  std::vector<std::string> paths;
  for (const auto& file : std::filesystem::recursive_directory_iterator("Assets/Samples/game")) {
    if (file.path().filename() == "texts.csv") paths.push_back(file.path().generic_string());
  }
  std::ranges::sort(paths);
  std::string all;
  for (const std::string& path : paths) all += Engine::Files::ReadText(path);
  return all;
}

void MakePackage(const std::string& folder) {
  const std::string texts = AllTexts();
  for (const std::string name : {"en_US", "en_US_liveops"}) {
    Engine::Files::Write(folder + "/Localization/" + name + ".version", "0");
    Engine::Files::Write(folder + "/Localization/Content/" + name + ".tgz",
                         ContentHost::Archive("data/" + name + ".csv", texts));
  }
}

}  // namespace Quib
