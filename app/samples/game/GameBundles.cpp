#include "app/samples/game/GameBundles.h"

#include <filesystem>

#include "app/samples/game/TutorialRecording.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Reader.h"
#include "engine/core/Json.h"
#include "engine/files/TemporaryFolder.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Content/BundleContentIO.h"
#include "source/Common/Util/BinaryObjects.h"
#include "source/Features/Tutorial/TutorialContentConstants.h"
#include "source/Game/BattleData/BattleDataImporter.h"
#include "source/Game/Catalogue/GameItemSetup.h"
#include "source/Game/Catalogue/RegionSetup.h"

namespace Quib {

using Types = BundleEntry::Types;

// Bundles that the start opens. All others are fetched when they are asked for.
static bool IsInitial(const std::string& bundle) {
  return bundle == AssetBundlePaths::MainAssetBundleName || bundle.starts_with("staticcontent/") ||
         (bundle.starts_with("data/") && bundle.rfind('/') == 4);
}

// Packs and serves these bundles. Assets below `folder` were generated for this.
static void Publish(ContentHost& host, const std::string& version, Types type,
                    const std::map<std::string, std::vector<std::string>>& assetsByBundle,
                    const std::string& folder = "") {
  BundleEntryListContainer list;
  for (const auto& [name, assets] : assetsByBundle) {
    const Engine::Bytes bundle = Engine::Bundle::Packed(assets, folder);
    host.Serve(ContentHost::BundleFolder(type, version) + name, {{bundle.begin(), bundle.end()}});
    auto entry = std::make_shared<BundleEntry>(name, Engine::Crc32(bundle), Engine::Crc32(bundle), version);
    entry->Status = IsInitial(name) ? BundleEntry::Statuses::InitialContent : BundleEntry::Statuses::OptionalContent;
    entry->Size = int32_t(bundle.size());
    list.BundleEntryList.push_back(entry);
  }
  host.PublishList(type, version, Engine::Json::Write(list));
}

// What doesn't ship with the game: a bundle for each path without its ending, as the game asks for them.
static std::map<std::string, std::vector<std::string>> AssetsByBundle() {
  static const std::set<std::string> shipped{"Assets/BuiltIn", "Assets/Features", "Assets/Samples", "Assets/UI/Kit",
                                             "Assets/project.asset"};
  std::map<std::string, std::vector<std::string>> bundles;
  for (auto file = std::filesystem::recursive_directory_iterator("Assets"); file != end(file); ++file) {
    const std::string path = file->path().generic_string();
    if (shipped.contains(path)) {
      file.disable_recursion_pending();
    } else if (file->is_regular_file()) {
      bundles[AssetBundlePaths::AssetPathToBundleName(path)].push_back(path);
    }
  }
  auto themes = bundles.extract("ui/atlas/theme_tags");  // the game asks for it by another name
  themes.key() = AssetBundlePaths::ThemeBundleName;
  bundles.insert(std::move(themes));
  for (auto& [name, assets] : bundles) std::ranges::sort(assets);  // so that each machine makes the same bytes
  return bundles;
}

// The bundles of all assets to which these refer. The game keeps them open, else a picture would be lost when another
// bundle that uses it is closed.
static std::vector<std::string> Needed(const std::string& bundle, const std::vector<std::string>& assets,
                                       const std::map<std::string, std::string>& bundleByAsset) {
  static constexpr std::string_view start = "\"Assets/";
  std::set<std::string> needed;
  for (const std::string& asset : assets) {
    const std::string text = Engine::Files::ReadText(asset);
    if (!Engine::AssetReader::IsAuthored(text)) continue;
    for (size_t at = text.find(start); at != std::string::npos; at = text.find(start, at + 1)) {
      const auto other = bundleByAsset.find(text.substr(at + 1, text.find_first_of("\"#", at + 1) - at - 1));
      if (other != bundleByAsset.end() && other->second != bundle) needed.insert(other->second);
    }
  }
  return {needed.begin(), needed.end()};
}

static std::string Manifest(const std::map<std::string, std::vector<std::string>>& bundles) {
  std::map<std::string, std::string> bundleByAsset;
  for (const auto& [name, assets] : bundles) {
    for (const std::string& asset : assets) bundleByAsset[asset] = name;
  }
  Engine::BundleManifest manifest;
  for (const auto& [name, assets] : bundles) manifest.Bundles[name] = Needed(name, assets, bundleByAsset);
  return R"({ "type": "BundleManifest", "Bundles": )" + Engine::Json::Write(manifest.Bundles) + " }";
}

// The heights of the fighters' status bars, which the game reads as a stored object.
static void AddLifeBars(std::map<std::string, std::vector<std::string>>& bundles, const std::string& folder) {
  const std::string path = AssetBundlePaths::LIFE_BAR_POSITIONS_FILE_BUNDLE_PATH;
  const auto heights =
      Engine::Json::Read<std::map<std::string, float>>(Engine::Files::ReadText("Assets/Samples/game/life_bars.json"));
  Engine::Files::Write(folder + "/" + path, BinaryObjects::Write(heights));
  bundles[AssetBundlePaths::AssetPathToBundleName(path)] = {folder + "/" + path};
}

// The tutorial as it is authored, with the answers to its recorded steps.
static std::string MakeTutorial(const std::string& folder) {
  const std::string name = std::string(TutorialContentConstants::BaseFilenameSO), made = folder + "/" + name;
  Engine::Any authored = Engine::Json::Parse(Engine::Files::ReadText("Assets/Samples/game/Tutorial/" + name));
  TutorialModelsContent content;
  Engine::Json::Fill(TutorialModelsContent::OwnType, static_cast<Engine::Object*>(&content), authored);
  authored.Get<Engine::ValueMap>()["RequestData"] =
      Engine::Json::Parse(Engine::Json::Write(TutorialRecording(content)));
  Engine::Files::Write(made, Engine::Json::Write(authored));
  return made;
}

void PublishBundles(ContentHost& host, const std::string& version, const std::string& battleFolder) {
  const std::string folder = Engine::MakeTemporaryFolder();
  const std::string manifest = folder + "/" + AssetBundlePaths::MainAssetBundleManifestName + ".asset";
  auto bundles = AssetsByBundle();
  AddLifeBars(bundles, folder);
  Engine::Files::Write(manifest, Manifest(bundles));
  bundles[AssetBundlePaths::MainAssetBundleName] = {manifest};
  Publish(host, version, Types::AssetBundles, bundles, folder);
  auto battle = BattleDataImporter::Import(battleFolder, folder + "/battle");
  battle.Skills.push_back("Assets/Samples/game/_SpecialBuffVfxDependencies.asset");
  Publish(host, version, Types::SkillsBundles, {{"staticcontent/skillbundle", battle.Skills}}, folder);
  Publish(host, version, Types::StatsBundles, {{"staticcontent/statsbundle", battle.Stats}}, folder);
  Publish(host, version, Types::FtueBundles, {{AssetBundlePaths::FTUE_BUNDLE_PATH, {MakeTutorial(folder)}}}, folder);
  Engine::Files::Delete(folder);
}

}  // namespace Quib
