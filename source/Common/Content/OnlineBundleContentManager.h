#pragma once

#include "source/Common/Content/BundleContentIO.h"
#include "source/Common/Content/OnlineContentManager.h"

namespace Quib {

// Keeps a list of bundles up to date with the server.
class OnlineBundleContentManager : public OnlineContentManager {
 public:
  OnlineBundleContentManager(Client::TEGameContentType contentType, const std::string& streamingAssetsPath,
                             const std::string& persistentDataPath,
                             std::shared_ptr<IContentVersionFileIO> versionFileIO, bool isCompressed);

  bool IsEssentialManager() const override { return true; }
  const std::string& BundleBaseUrl() const { return _bundleContentIO->BundleBaseUrl(); }
  BundleEntryListContainer GetContent() { return _bundleContentIO->GetContentFromPersistentData(); }  // reads its file

 private:
  OnlineBundleContentManager(Client::TEGameContentType contentType, const std::string& streamingAssetsPath,
                             const std::string& persistentDataPath,
                             std::shared_ptr<IContentVersionFileIO> versionFileIO,
                             std::shared_ptr<BundleContentIO> contentIO);

  std::shared_ptr<BundleContentIO> _bundleContentIO;
};

// The content with the skills and the numbers of battles.
class IVadovSkillContentManager : public virtual IStaticContentManager {};
class IVadovStatsContentManager : public virtual IStaticContentManager {};

class OnlineVadovSkillContentManager : public OnlineBundleContentManager, public IVadovSkillContentManager {
 public:
  OnlineVadovSkillContentManager();
};
class OnlineVadovStatsContentManager : public OnlineBundleContentManager, public IVadovStatsContentManager {
 public:
  OnlineVadovStatsContentManager();
};

// Data in the developers' own folders, which is never downloaded.
class LocalVadovContentManager : public virtual IStaticContentManager {
 public:
  const std::string& Version() const override { return _version; }
  void SetVersion(const std::string&) override {}
  const std::string& ContentFolder() const override { return _contentFolder; }
  bool IsEssentialManager() const override { return false; }
  bool IsRequiredManager() const override { return true; }
  bool IsInitialized() const override { return !_contentFolder.empty(); }
  bool IsUpToDate() const override { return _isUpToDate; }

  void Initialize() override;
  IStaticContentCdnConfig GetConfig(const Client::TGetGameContentVersionConfigResponse&) override { return {}; }
  void MatchVersion(const IStaticContentCdnConfig& cdnConfig) override;
  void UpdateFiles(const IStaticContentCdnConfig& cdnConfig) override;

 protected:
  explicit LocalVadovContentManager(std::string folder) : _folder(std::move(folder)) {}

 private:
  const std::string _folder, _version = "local";
  std::string _contentFolder;
  bool _isUpToDate = false;
};
class LocalVadovSkillContentManager : public LocalVadovContentManager, public IVadovSkillContentManager {
 public:
  LocalVadovSkillContentManager()
      : LocalVadovContentManager("assets/new_vadov/streaming_assets_data/skills/derived_data/") {}
};
class LocalVadovStatsContentManager : public LocalVadovContentManager, public IVadovStatsContentManager {
 public:
  LocalVadovStatsContentManager()
      : LocalVadovContentManager("assets/new_vadov/streaming_assets_data/stats/derived_data/") {}
};

}  // namespace Quib
