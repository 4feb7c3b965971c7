#pragma once

#include "source/Common/Assets/AssetFileSystem.h"

namespace Quib {

// Brings what is on the device in line with a new catalog of bundles, in one pass. What it records afterwards is up to
// date: shipped bundles first, then downloads. Downloads that nobody needs any more are deleted.
class AssetFileSystemUpdater {
 public:
  using RecordMap = AssetFileSystem::RecordMap;
  using PathMap = AssetFileSystem::PathMap;
  using PathCatalog = AssetFileSystem::PathCatalog;

  explicit AssetFileSystemUpdater(IBundleDeleter& fileDeleter) : _fileDeleter(fileDeleter) {}

  // The record map begins anew; folders keep their places. Of a name that the catalog has twice the first entry counts.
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
