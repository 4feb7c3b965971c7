#pragma once

#include "source/Common/Assets/BundleEntry.h"

namespace Quib {

// For developers who examine an update of the bundles on a device: collects what has happened to each file. `Log`
// writes a summary.
class AssetFileSystemUpdaterDebugger {
 public:
  // Shipped bundles
  void AddFileToUnusedStreamingAssets(const std::string& file);
  void AddFileToOutdatedStreamingAssets(const AssetFileSystemEntry& entry, uint32_t hash);  // the new check sum
  void AddFileToUpToDateStreamingAssets(const std::string& file) { _upToDateStreamingAssetsList.push_back(file); }
  // Downloads
  void AddFileToRepeatedDownloadedFiles(const std::string& file);
  void AddFileToOldDownloadedFiles(const std::string& file);
  void AddFileToRedownloadList(const BundleEntry& entry);
  void AddFileToUpToDateDownloadedFiles(const std::string& file) { _upToDateDownloadedFiles.push_back(file); }

  void Log(size_t streamingAssetsFiles, size_t downloadedFiles) const;  // how many there are

 private:
  using List = std::vector<std::string>;
  List _unusedStreamingAssetsList, _outdatedStreamingAssetsList, _upToDateStreamingAssetsList, _oldDownloadedFiles,
      _redownloadList, _upToDateDownloadedFiles;
};

}  // namespace Quib
