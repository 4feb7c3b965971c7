#pragma once

#include <optional>

#include "source/Common/Content/BaseStaticContentManager.h"
#include "source/Common/Localization/ILocalizationContentManager.h"

namespace Quib {

namespace Client {
enum class TEGameContentType : int32_t;
}

// The folders for one table of texts. Each ends with "/".
struct LocaleData {
  std::string StreamingAssetsVersionFolder, StreamingAssetsCompressedFolder;  // what ships with the game
  std::string PersistentVersionFolder, PersistentContentFolder;
};

struct LocaleContentConstants {
  static constexpr const char* LanguageCfgFilepath = "data/LocalizationConfiguration";
  static LocaleData BaseLocaleData();
  static LocaleData LiveOpsLocaleData();
};

// Keeps the texts of one language on the device: the language at the start of the game or, if the server has no texts
// for it, the default one.
class BaseLocalizationContentManager : public BaseStaticContentManager, public ILocalizationContentManager {
 public:
  // Returns the device's language if the game supports it, else the default one. fallbackOnly: always the default one.
  static LanguageConfig GetLanguage(bool fallbackOnly = false);
  static BaseLocalizationStaticContentManagerCtorData GetCtorData(const LocaleData& localeData,
                                                                  const std::string& suffixFileName = "");

  explicit BaseLocalizationContentManager(BaseLocalizationStaticContentManagerCtorData ctorData);

  bool IsEssentialManager() const override { return false; }
  void Initialize() override;
  IStaticContentCdnConfig GetConfig(const Client::TGetGameContentVersionConfigResponse& response) override;

  const LanguageConfig& Language() const override;
  std::string GetLocalizationFile() const override;

 protected:
  virtual Client::TEGameContentType ContentType() const = 0;
  bool CanHandleHttpError(int64_t errorCode, const std::string& url,
                          BaseStaticContentManagerCtorData& contentData) override;

  std::string ContentVersion;  // that the server has named last

 private:
  std::string TableOf(const LanguageConfig& language) const;

  BaseLocalizationStaticContentManagerCtorData _ctorData;
  LanguageConfig _defaultLanguage;
};

// The texts that belong to a version of the game's content.
class CoreLocalizationContentManager : public BaseLocalizationContentManager {
 public:
  CoreLocalizationContentManager()
      : BaseLocalizationContentManager(GetCtorData(LocaleContentConstants::BaseLocaleData())) {}

  int32_t Priority() const override { return 0; }
  bool VersionMatchFinished() const { return _isVersionMatchFinished; }  // true after the first one

 protected:
  Client::TEGameContentType ContentType() const override;
  void OnVersionMatched(bool matched, bool success) override;

 private:
  bool _isVersionMatchFinished = false;
};

// Texts for events. The result of their first version check is reported only after that of the core texts. If both have
// the same version, there are no such texts.
class LiveOpsLocalizationContentManager : public BaseLocalizationContentManager {
 public:
  explicit LiveOpsLocalizationContentManager(Engine::Ref<CoreLocalizationContentManager> coreManager);

  int32_t Priority() const override { return 1; }
  IStaticContentCdnConfig GetConfig(const Client::TGetGameContentVersionConfigResponse& response) override;

 protected:
  Client::TEGameContentType ContentType() const override;
  Engine::Routine MatchesVersionCR(IStaticContentCdnConfig cdnConfig) override;
  void OnVersionMatched(bool matched, bool success) override;

 private:
  void HandleCoreMatched(IStaticContentManager&, const MatchVersionEventArgs&) { ReportWhenBothAreMatched(); }
  void ReportWhenBothAreMatched();

  Engine::Ref<CoreLocalizationContentManager> _coreManager;
  std::string _coreVersion;
  std::optional<MatchVersionEventArgs> _matched;
};

}  // namespace Quib
