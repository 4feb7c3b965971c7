#pragma once

#include "source/Common/Content/ContentIO.h"
#include "source/Common/Content/IStaticContentManager.h"

namespace Quib {

// Content that is one file.
class OnlineContentManager : public virtual IStaticContentManager {
 public:
  // Without a version file or an updater it makes the default one.
  OnlineContentManager(Client::TEGameContentType type, const std::string& streamingAssetsPath,
                       const std::string& persistentDataPath, std::shared_ptr<IContentIO> contentIO,
                       std::shared_ptr<IContentVersionFileIO> versionFileIO = nullptr,
                       std::shared_ptr<IContentUpdater> contentUpdater = nullptr);

  const std::string& Version() const override { return _version; }
  void SetVersion(const std::string& version) override { _version = version; }
  const std::string& ContentFolder() const override { return _contentIO->ContentPath(); }
  bool IsEssentialManager() const override { return false; }
  bool IsRequiredManager() const override { return true; }
  bool IsInitialized() const override { return _isInitialized; }
  bool IsUpToDate() const override { return _isUpToDate; }
  virtual const std::string& ContentVersion() const { return _contentVersion; }  // that the server has named last

  void Initialize() override;
  // Throws ArgumentError when the server names no version.
  IStaticContentCdnConfig GetConfig(const Client::TGetGameContentVersionConfigResponse& response) override;
  void MatchVersion(const IStaticContentCdnConfig& cdnConfig) override;
  void UpdateFiles(const IStaticContentCdnConfig& cdnConfig) override;  // after `MatchVersion` with the same

  void DeleteVersionFile();  // the next update fetches the content again

 private:
  enum class EMatchVersionResult { NoMatch, StreamingAssetsVersionMatched, PersistenceVersionMatched };
  void OnMatchResult(EMatchVersionResult matchResult);
  void FinishUpdateFiles(bool wasSuccessful);

  const Client::TEGameContentType _type;
  std::string _version, _contentVersion;
  bool _isInitialized = false, _isUpToDate = false;
  EMatchVersionResult _matchResult = EMatchVersionResult::NoMatch;
  std::shared_ptr<IContentIO> _contentIO;
  std::shared_ptr<IContentVersionFileIO> _versionFileIO;
  std::shared_ptr<IContentUpdater> _contentUpdater;
};

}  // namespace Quib
