#pragma once

#include <memory>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Routine.h"
#include "source/Common/Content/IStaticContentManager.h"
#include "source/Common/Localization/LanguageConfig.h"

namespace Quib {

// Names and folders of one packed content. Every folder ends with "/".
struct BaseStaticContentManagerCtorData {
  std::string VersionFilename;
  std::string StreamingVersionFolder;   // of the shipped version file
  std::string PersistentVersionFolder;  // of the installed one
  std::string CompressedContentFilename;
  std::string StreamingCompressedContentFolder;  // of the shipped archive
  std::string PersistentContentInflateFolder;    // belongs to this content alone

  std::string StreamingVersionFilePath() const { return StreamingVersionFolder + VersionFilename; }
  std::string PersistentVersionFilePath() const { return PersistentVersionFolder + VersionFilename; }
  std::string StreamingCompressedFilePath() const {
    return StreamingCompressedContentFolder + CompressedContentFilename;
  }
};
struct BaseLocalizationStaticContentManagerCtorData : BaseStaticContentManagerCtorData {
  LanguageConfig LanguageConfigFile;
  std::string SuffixFileName;
};

// Content that is one archive, which is unpacked into a folder. Its first version ships with the game. The installed
// version stays until a newer one is completely unpacked beside it.
class BaseStaticContentManager : public virtual IStaticContentManager {
 public:
  explicit BaseStaticContentManager(BaseStaticContentManagerCtorData ctorData);

  const std::string& Version() const override { return _version; }
  void SetVersion(const std::string& version) override { _version = version; }
  const std::string& ContentFolder() const override { return _contentFolder; }
  bool IsRequiredManager() const override { return false; }
  bool IsInitialized() const override { return _isInitialized; }
  bool IsUpToDate() const override { return _isUpToDate; }

  void Initialize() override;
  void MatchVersion(const IStaticContentCdnConfig& cdnConfig) override;
  void UpdateFiles(const IStaticContentCdnConfig& cdnConfig) override;

  void DeleteVersionFile();  // the next update fetches the content again
  static std::string BuildUri(const std::vector<std::string>& components);

 protected:
  // Shared by all steps of an operation. A step may only set it to false.
  struct SuccessInfo {
    bool WasSuccessful = true;
    void Failure() { WasSuccessful = false; }
  };

  // Reports the end of a version match. Overrides end with it.
  virtual void OnVersionMatched(bool matched, bool success);
  virtual Engine::Routine MatchesVersionCR(IStaticContentCdnConfig cdnConfig);
  // Called after any HTTP status except 200 (0: no response). Returns true to try again at once. May change the names
  // in `contentData`, which determine the next address.
  virtual bool CanHandleHttpError(int64_t errorCode, const std::string& url,
                                  BaseStaticContentManagerCtorData& contentData);

 private:
  Engine::Routine InitializeCR();
  void FinishInitialization(bool wasSuccessful);
  void CleanUpDueToErrors();
  Engine::Routine UpdateFilesCR(IStaticContentCdnConfig cdnConfig);
  Engine::Routine UpdatePersistentFiles(std::string version, Engine::Bytes archive,
                                        std::shared_ptr<SuccessInfo> successInfo);

  BaseStaticContentManagerCtorData _data;
  std::string _version, _contentFolder;
  bool _isInitialized = false, _isUpToDate = false, _isInitializing = false, _isInstalling = false;
  int32_t _httpRetryCount = 0;
};

}  // namespace Quib
