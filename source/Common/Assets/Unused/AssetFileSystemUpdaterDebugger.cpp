#include "source/Common/Assets/Unused/AssetFileSystemUpdaterDebugger.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace Quib {

static const std::string _tag = "[AssetFileSystemUpdaterDebugger]";

template <class... A>
static void Write(const char* pattern, const A&... values) {
  Engine::Log::Info(_tag + Engine::Format(pattern, values...));
}

void AssetFileSystemUpdaterDebugger::AddFileToUnusedStreamingAssets(const std::string& file) {
  _unusedStreamingAssetsList.push_back(file);
  Write("<color=green>{0} is on streamingAssets but not on updatedEntries. Will be ignored.</color>", file);
}
void AssetFileSystemUpdaterDebugger::AddFileToOutdatedStreamingAssets(const AssetFileSystemEntry& entry,
                                                                      uint32_t hash) {
  _outdatedStreamingAssetsList.push_back(entry.BundleName);
  Write(
      "<color=magenta>{0} is on streamingAssets and on updatedEntries but with different hashes. Will be set for "
      "download.\nOldHash:{1} NewHash:{2}</color>",
      entry.BundleName, entry.IntegrityCheck, hash);
}
void AssetFileSystemUpdaterDebugger::AddFileToRepeatedDownloadedFiles(const std::string& file) {
  _oldDownloadedFiles.push_back(file);
  Write(
      "<color=magenta>{0} is on downloadedFiles and also on streamingAssets and updatedEntries. Will be "
      "deleted.</color>",
      file);
}
void AssetFileSystemUpdaterDebugger::AddFileToOldDownloadedFiles(const std::string& file) {
  _oldDownloadedFiles.push_back(file);
  Write("<color=magenta>{0} is on downloadedFiles but not on updatedEntries. Will be deleted.</color>", file);
}
void AssetFileSystemUpdaterDebugger::AddFileToRedownloadList(const BundleEntry& entry) {
  _redownloadList.push_back(entry.LocalPath);
  Write(
      "<color=magenta>{0} is on downloadedFiles and on updatedEntries but with different hashes. Will be deleted and "
      "set for re-download.\nOldHash:{1} NewHash:{2}</color>",
      entry.LocalPath, entry.ToString(), entry.IntegrityCheck);
}

void AssetFileSystemUpdaterDebugger::Log(size_t streamingAssetsFiles, size_t downloadedFiles) const {
  auto write = [](const char* title, const List& files, size_t all) {
    std::string text =
        _tag + "<color=" + title + ": " + std::to_string(files.size()) + "/" + std::to_string(all) + "</color>";
    for (const std::string& file : files) text += "\n" + file;
    Engine::Log::Info(text);
  };
  write("orange>unused StreamingAssets' bundles", _unusedStreamingAssetsList, streamingAssetsFiles);
  write("cyan>outdated StreamingAssets' bundles", _outdatedStreamingAssetsList, streamingAssetsFiles);
  write("green>Up-to-date StreamingAssets' bundles", _upToDateStreamingAssetsList, streamingAssetsFiles);
  write("orange>Deleted Downloaded bundles", _oldDownloadedFiles, downloadedFiles);
  write("red>Bundles to re-download", _redownloadList, downloadedFiles);
  write("green>Up-to-date Downloaded bundles", _upToDateDownloadedFiles, downloadedFiles);
}

}  // namespace Quib
