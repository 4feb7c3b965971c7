#include "source/Common/Content/OnlineBundleContentManager.h"

#include "engine/device/Device.h"
#include "protocol/content_versions.h"

namespace Quib {

using Client::TEGameContentType;

OnlineBundleContentManager::OnlineBundleContentManager(TEGameContentType contentType,
                                                       const std::string& streamingAssetsPath,
                                                       const std::string& persistentDataPath,
                                                       std::shared_ptr<IContentVersionFileIO> versionFileIO,
                                                       bool isCompressed)
    : OnlineBundleContentManager(
          contentType, streamingAssetsPath, persistentDataPath, std::move(versionFileIO),
          std::make_shared<BundleContentIO>(contentType, streamingAssetsPath, persistentDataPath, isCompressed)) {}

OnlineBundleContentManager::OnlineBundleContentManager(TEGameContentType contentType,
                                                       const std::string& streamingAssetsPath,
                                                       const std::string& persistentDataPath,
                                                       std::shared_ptr<IContentVersionFileIO> versionFileIO,
                                                       std::shared_ptr<BundleContentIO> contentIO)
    : OnlineContentManager(contentType, streamingAssetsPath, persistentDataPath, contentIO, std::move(versionFileIO)),
      _bundleContentIO(std::move(contentIO)) {}

OnlineVadovSkillContentManager::OnlineVadovSkillContentManager()
    : OnlineBundleContentManager(TEGameContentType::CHARACTER_SKILLS, Engine::Device().ShippedFolder,
                                 Engine::Device().DataFolder, nullptr, false) {}
OnlineVadovStatsContentManager::OnlineVadovStatsContentManager()
    : OnlineBundleContentManager(TEGameContentType::CHARACTER_STATS, Engine::Device().ShippedFolder,
                                 Engine::Device().DataFolder, nullptr, false) {}

void LocalVadovContentManager::Initialize() {
  _contentFolder = _folder;
  InitializationFinished.Raise(*this, InitializationEventArgs::Succeded);
}
void LocalVadovContentManager::MatchVersion(const IStaticContentCdnConfig&) {
  _isUpToDate = true;
  MatchVersionFinished.Raise(*this, MatchVersionEventArgs::Succeded);
}
void LocalVadovContentManager::UpdateFiles(const IStaticContentCdnConfig&) {
  UpdateFilesFinished.Raise(*this, UpdateFilesEventArgs::Succeded);
}

}  // namespace Quib
