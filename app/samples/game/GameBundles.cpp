#include "app/samples/game/GameBundles.h"

#include <filesystem>

#include "app/samples/game/TutorialRecording.h"
#include "engine/assets/Bundle.h"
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

// True for bundles that are loaded at the start. All others are loaded when the game first needs them.
static bool IsInitial(const std::string& bundle) {
  return bundle == AssetBundlePaths::MainAssetBundleName || bundle.starts_with("staticcontent/") ||
         (bundle.starts_with("data/") && bundle.rfind('/') == 4);
}

static void Publish(ContentHost& host, const std::string& version, Types type, const BundlesByName& bundles) {
  BundleEntryListContainer list;
  for (const auto& [name, bundle] : bundles) {
    host.Serve(ContentHost::BundleFolder(type, version) + name, {{bundle.begin(), bundle.end()}});
    const uint32_t sum = Engine::Crc32(bundle);
    auto entry = std::make_shared<BundleEntry>(name, sum, sum, version);
    entry->Status = IsInitial(name) ? BundleEntry::Statuses::InitialContent : BundleEntry::Statuses::OptionalContent;
    entry->Size = int32_t(bundle.size());
    list.BundleEntryList.push_back(entry);
  }
  host.PublishList(type, version, Engine::Json::Write(list));
}

// Returns the assets that the game downloads: a bundle for each path without its extension, which is the name that the
// game requests.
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
  auto themes = bundles.extract("ui/atlas/theme_tags");  // the game requests it under another name
  themes.key() = AssetBundlePaths::ThemeBundleName;
  bundles.insert(std::move(themes));
  for (auto& [name, assets] : bundles) std::ranges::sort(assets);  // so that the bundles are identical on every machine
  return bundles;
}

// Returns the bundles of all assets that this bundle refers to. The game keeps them open; otherwise a picture would be
// lost when another bundle that uses it is closed.
static std::vector<std::string> Needed(const std::string& name, const Engine::Bytes& bundle,
                                       const std::map<std::string, std::string, std::less<>>& bundleByAsset) {
  static constexpr std::string_view start = "\"Assets/";
  const std::string_view text(reinterpret_cast<const char*>(bundle.data()), bundle.size());
  std::set<std::string> needed;
  for (size_t at = text.find(start); at != std::string::npos; at = text.find(start, at + 1)) {
    const auto other = bundleByAsset.find(text.substr(at + 1, text.find_first_of("\"#", at + 1) - at - 1));
    if (other != bundleByAsset.end() && other->second != name) needed.insert(other->second);
  }
  return {needed.begin(), needed.end()};
}

// The heights of the fighters' status bars, which the game reads as a stored object.
static void AddLifeBars(std::map<std::string, std::vector<std::string>>& bundles, const std::string& folder) {
  const std::string path = AssetBundlePaths::LIFE_BAR_POSITIONS_FILE_BUNDLE_PATH;
  const auto heights =
      Engine::Json::Read<std::map<std::string, float>>(Engine::Files::ReadText("Assets/Samples/game/life_bars.json"));
  Engine::Files::Write(folder + "/" + path, BinaryObjects::Write(heights));
  bundles[AssetBundlePaths::AssetPathToBundleName(path)] = {folder + "/" + path};
}

const BundlesByName& AssetBundles() {
  static const BundlesByName bundles = [] {
    const std::string folder = Engine::MakeTemporaryFolder();
    auto assetsByBundle = AssetsByBundle();
    AddLifeBars(assetsByBundle, folder);
    std::map<std::string, std::string, std::less<>> bundleByAsset;
    BundlesByName packed;
    for (const auto& [name, assets] : assetsByBundle) {
      for (const std::string& asset : assets) bundleByAsset[asset] = name;
      packed[name] = Engine::Bundle::Packed(assets, folder);
    }
    Engine::BundleManifest manifest;
    for (const auto& [name, bundle] : packed) manifest.Bundles[name] = Needed(name, bundle, bundleByAsset);
    const std::string file = folder + "/" + AssetBundlePaths::MainAssetBundleManifestName + ".asset";
    Engine::Files::Write(file,
                         R"({ "type": "BundleManifest", "Bundles": )" + Engine::Json::Write(manifest.Bundles) + " }");
    packed[AssetBundlePaths::MainAssetBundleName] = Engine::Bundle::Packed({file}, folder);
    Engine::Files::Delete(folder);
    return packed;
  }();
  return bundles;
}

// Writes a file with the authored tutorial and the responses to its recorded steps, and returns its path.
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
  Publish(host, version, Types::AssetBundles, AssetBundles());
  const std::string folder = Engine::MakeTemporaryFolder();
  const auto packed = [&folder](const std::vector<std::string>& assets) {
    return Engine::Bundle::Packed(assets, folder);
  };
  auto battle = BattleDataImporter::Import(battleFolder, folder + "/battle");
  battle.Skills.push_back("Assets/Samples/game/_SpecialBuffVfxDependencies.asset");
  Publish(host, version, Types::SkillsBundles, {{"staticcontent/skillbundle", packed(battle.Skills)}});
  Publish(host, version, Types::StatsBundles, {{"staticcontent/statsbundle", packed(battle.Stats)}});
  Publish(host, version, Types::FtueBundles, {{AssetBundlePaths::FTUE_BUNDLE_PATH, packed({MakeTutorial(folder)})}});
  Engine::Files::Delete(folder);
}

}  // namespace Quib
