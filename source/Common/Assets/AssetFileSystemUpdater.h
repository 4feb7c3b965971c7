#pragma once

#include "source/Common/Assets/AssetFileSystem.h"

namespace Quib {

// Updates the files on the device to match a new catalog of bundles, in one pass. Records the bundles that are up to
// date, shipped ones first, then downloads. Deletes downloads that are no longer needed.
class AssetFileSystemUpdater {
 public:
  using RecordMap = AssetFileSystem::RecordMap;
  using PathMap = AssetFileSystem::PathMap;
  using PathCatalog = AssetFileSystem::PathCatalog;

  explicit AssetFileSystemUpdater(IBundleDeleter& fileDeleter) : _fileDeleter(fileDeleter) {}

  // Rebuilds the map of records. Folders keep their indices. If the catalog contains a name twice, the first entry
  // counts.
  void Update(const std::vector<BundleEntryRef>& bundleCatalog,
              const AssetFileSystem::StreamingAssetsMap& streamingAssetsFiles,
              const AssetFileSystem::DownloadedMap& downloadedFiles, RecordMap& persistentBundlesEntriesMap,
              PathMap& bundlesPathMap, PathCatalog& bundlesPathCatalog);
  // Records one bundle in that folder.
  static void SafeAdd(const std::string& key, const BundleEntryRef& bundleEntry, const std::string& path,
                      RecordMap& transientBundleEntries, PathMap& bundlesMap, PathCatalog& bundlesPathCatalog);

 private:
  IBundleDeleter& _fileDeleter;
};

}  // namespace Quib
