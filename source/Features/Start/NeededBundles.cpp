#include "source/Features/Start/NeededBundles.h"

#include "engine/core/Log.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Storage/DiskSpace.h"
#include "source/Game/Catalogue/RegionSetup.h"

namespace Quib {

using Paths = AssetBundlePaths;

namespace {
struct NeededBundle {
  std::string Name;
  std::string ShippedFolder;  // where the game may ship a copy; "": nowhere
  std::string Asset;          // an asset that the bundle must contain; "": it only has to open
};
}  // namespace

static std::vector<NeededBundle> All() {
  return {{Paths::MainAssetBundleName, "", Paths::MainAssetBundleManifestName},
          {Paths::AssetPathToBundleName(RegionSetup::Path), "", RegionSetup::Path},
          {Paths::SKILLS_BUNDLE_PATH, Paths::SKILLS_ASSETS_FOLDER_NAME, ""},
          {Paths::STATS_BUNDLE_PATH, Paths::STATS_ASSETS_FOLDER_NAME, ""},
          {Paths::FTUE_BUNDLE_PATH, Paths::FTUE_ASSETS_FOLDER_NAME, ""}};
}

static bool IsComplete(const Engine::Ref<Engine::Bundle>& bundle, const std::string& asset) {
  if (!bundle) return false;
  const bool hasAsset = asset.empty() || bundle->Load<Engine::DataAsset>(asset);
  bundle->Unload(true);
  return hasAsset;
}

static bool IsThere(const NeededBundle& needed) {
  AssetFileSystem& files = AssetBundleManager::Instance().FileSystem();
  if (const auto path = files.ResolveBundlePath(needed.Name)) {
    const BundleEntryRef listed = AssetBundleManager::Instance().FindInCatalog(needed.Name);
    const bool isDownload = listed && *path == listed->DownloadPath();
    if (IsComplete(Engine::Bundle::Open(*path, isDownload ? listed->IntegrityCheck : 0), needed.Asset)) return true;
    files.RemoveBundlePathForReDownloadFile(needed.Name);
  }
  return !needed.ShippedFolder.empty() &&
         IsComplete(DataBundle(files, needed.ShippedFolder, needed.Name, "There is no {0}").GetOrLoad(), needed.Asset);
}

std::vector<std::string> NeededBundles::Missing() {
  std::vector<std::string> missing;
  for (const NeededBundle& needed : All()) {
    if (!IsThere(needed)) missing.push_back(needed.Name);
  }
  return missing;
}

void NeededBundles::ShowMissingBundleError(const std::string& bundleName) {
  Engine::Log::Error("The game can't start without the bundle " + bundleName + ".");
  const BundleEntryRef listed = AssetBundleManager::Instance().FindInCatalog(bundleName);
  const bool hasRoom = DiskSpace::HasRoomFor(listed ? listed->Size : 0);
  Morvent::MessageRouter::RaiseMessage(
      ErrorNotificationMessage{.Severity = EErrorSeverity::Error,
                               .Behaviour = hasRoom ? EErrorBehaviour::ConnectionLost : EErrorBehaviour::StorageError,
                               .Service = EServiceErrorGroup::Content});
}

}  // namespace Quib
