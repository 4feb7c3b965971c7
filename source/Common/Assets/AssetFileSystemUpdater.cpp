/*
 * Sorts the bundles on the device into those that match the server's catalog and those that don't.
 * Update puts the catalog's check sums into a table, then holds the shipped bundles and the
 * downloads against it. What matches goes through SafeAdd, which stores the record and the place
 * of its folder; other downloads go to the file deleter. The shipped pass has to come first,
 * because the second pass drops a download whose name is recorded already.
 */
#include "source/Common/Assets/AssetFileSystemUpdater.h"

#include "engine/device/Device.h"
#include "source/Common/Assets/AssetBundlePaths.h"

namespace Quib {

void AssetFileSystemUpdater::Update(const std::vector<BundleEntryRef>& bundleCatalog,
                                    const AssetFileSystem::StreamingAssetsMap& streamingAssetsFiles,
                                    const AssetFileSystem::DownloadedMap& downloadedFiles,
                                    RecordMap& persistentBundlesEntriesMap, PathMap& bundlesPathMap,
                                    PathCatalog& bundlesPathCatalog) {
  std::unordered_map<std::string, uint32_t> updatedEntries;  // check sums by name
  for (const BundleEntryRef& entry : bundleCatalog) updatedEntries.emplace(entry->LocalPath, entry->IntegrityCheck);
  // A name that the catalog lacks counts as outdated, like one with another check sum. If the
  // catalog has 7 for a bundle, a file recorded with 7 is kept and one with 5 is not.
  auto isUpToDate = [&](const std::string& name, uint32_t integrityCheck) {
    auto updated = updatedEntries.find(name);
    return updated != updatedEntries.end() && updated->second == integrityCheck;
  };
  auto add = [&](const std::string& name, const BundleEntryRef& entry, const std::string& folder) {
    SafeAdd(name, entry, folder, persistentBundlesEntriesMap, bundlesPathMap, bundlesPathCatalog);
  };

  persistentBundlesEntriesMap.clear();
  for (const auto& [name, entry] : streamingAssetsFiles) {
    if (isUpToDate(name, entry.IntegrityCheck)) {
      add(name, std::make_shared<BundleEntry>(entry), Engine::Device().ShippedFolder);
    }
  }
  for (const auto& [name, entry] : downloadedFiles) {
    if (!persistentBundlesEntriesMap.contains(name) && isUpToDate(name, entry->IntegrityCheck)) {
      add(name, entry, AssetBundlePaths::AssetBundlesDownloadPath());
    } else {
      _fileDeleter.DeleteBundle(name);
    }
  }
}

void AssetFileSystemUpdater::SafeAdd(const std::string& key, const BundleEntryRef& bundleEntry, const std::string& path,
                                     RecordMap& transientBundleEntries, PathMap& bundlesMap,
                                     PathCatalog& bundlesPathCatalog) {
  BundleEntryRef& record = transientBundleEntries[key];
  auto isSame = [&] {
    return record->IntegrityCheck == bundleEntry->IntegrityCheck && record->CRC == bundleEntry->CRC &&
           record->Hash == bundleEntry->Hash;
  };
  // The record is empty for a new name. If the data is the same, the recorded object stays, so
  // that others who share it still see the same one.
  if (!record || !isSame()) record = bundleEntry;
  bundlesMap[key] = AssetFileSystem::PlaceOf(path, bundlesPathCatalog);
}

}  // namespace Quib
