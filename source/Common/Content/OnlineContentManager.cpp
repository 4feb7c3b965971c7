#include "source/Common/Content/OnlineContentManager.h"

#include "protocol/content_versions.h"

namespace Quib {

OnlineContentManager::OnlineContentManager(Client::TEGameContentType type, const std::string& streamingAssetsPath,
                                           const std::string& persistentDataPath, std::shared_ptr<IContentIO> contentIO,
                                           std::shared_ptr<IContentVersionFileIO> versionFileIO,
                                           std::shared_ptr<IContentUpdater> contentUpdater)
    : _type(type),
      _contentIO(std::move(contentIO)),
      _versionFileIO(std::move(versionFileIO)),
      _contentUpdater(std::move(contentUpdater)) {
  if (!_versionFileIO) {
    _versionFileIO = std::make_shared<DefaultContentVersionFileIO>(type, streamingAssetsPath, persistentDataPath);
  }
  if (!_contentUpdater) _contentUpdater = std::make_shared<DefaultContentUpdater>(_versionFileIO, _contentIO);
}

void OnlineContentManager::Initialize() {
  _isInitialized = true;
  InitializationFinished.Raise(*this, InitializationEventArgs::Succeded);
}

IStaticContentCdnConfig OnlineContentManager::GetConfig(const Client::TGetGameContentVersionConfigResponse& response) {
  const Client::TGameContentInfo& info = *response.GameContentInfo;
  auto version = info.GameContentVersion.find(_type);
  if (version == info.GameContentVersion.end() || version->second.empty()) {
    throw Engine::ArgumentError("GameContentVersion not found for " + Engine::EnumName(_type));
  }
  _contentVersion = version->second;
  IStaticContentCdnConfig config{"https://" + info.CdnPath + "/bundles/", _contentVersion};
  _contentIO->SetConfig(config);
  return config;
}

void OnlineContentManager::MatchVersion(const IStaticContentCdnConfig& cdnConfig) {
  if (_versionFileIO->GetPersistentVersion() == cdnConfig.Version) {
    _isUpToDate = true;
    OnMatchResult(EMatchVersionResult::PersistenceVersionMatched);
    return;
  }
  _versionFileIO->GetStreamingAssetsVersion(
      Engine::Bind(this, [this, wanted = cdnConfig.Version](std::optional<std::string> shipped) {
        OnMatchResult(shipped == wanted ? EMatchVersionResult::StreamingAssetsVersionMatched
                                        : EMatchVersionResult::NoMatch);
      }));
}

void OnlineContentManager::OnMatchResult(EMatchVersionResult matchResult) {
  _matchResult = matchResult;
  MatchVersionFinished.Raise(
      *this, {.Success = true, .MatchesVersion = matchResult == EMatchVersionResult::PersistenceVersionMatched});
}

void OnlineContentManager::UpdateFiles(const IStaticContentCdnConfig& cdnConfig) {
  IContentUpdater::Finished finish = Engine::Bind<&OnlineContentManager::FinishUpdateFiles>(this);
  switch (_matchResult) {
    case EMatchVersionResult::NoMatch:
      return _contentUpdater->UpdateFromReceivedVersion(cdnConfig.Version, finish);
    case EMatchVersionResult::StreamingAssetsVersionMatched:
      return _contentUpdater->UpdateWithStreamingAssetsVersion(cdnConfig.Version, finish);
    case EMatchVersionResult::PersistenceVersionMatched:
      return _contentUpdater->UpdateWithPersistentDataVersion(finish);
  }
}

void OnlineContentManager::FinishUpdateFiles(bool wasSuccessful) {
  _isUpToDate |= wasSuccessful;  // an earlier version can still be used
  UpdateFilesFinished.Raise(*this, {.Success = wasSuccessful, .IsRequired = true});
}

void OnlineContentManager::DeleteVersionFile() { _versionFileIO->DeletePersistenceVersionFile(); }

}  // namespace Quib
