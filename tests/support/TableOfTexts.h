#pragma once

#include "source/Common/Localization/ILocalizationContentManager.h"
#include "source/Common/Localization/LanguageConfig.h"
#include "tests/support/TestFolder.h"

// Stands in for a content manager of texts: the test itself delivers the table.
class TableOfTexts : public Quib::ILocalizationContentManager {
 public:
  explicit TableOfTexts(int32_t priority = 0) : _priority(priority) {}

  // Reports a new version, or that it couldn't be loaded.
  void Bring(const std::string& version, const std::string& lines, bool isSuccess = true) {
    _version = version;
    _isUpToDate = true;
    if (isSuccess) _folder.Write("texts.csv", lines);
    UpdateFilesFinished.Raise(*this, {.Success = isSuccess});
  }

  Quib::LanguageConfig Spoken = Quib::LanguageConfig::English;

  const Quib::LanguageConfig& Language() const override { return Spoken; }
  int32_t Priority() const override { return _priority; }
  std::string GetLocalizationFile() const override { return _folder.Path + "/texts.csv"; }
  const std::string& Version() const override { return _version; }
  void SetVersion(const std::string& version) override { _version = version; }
  const std::string& ContentFolder() const override { return _folder.Path; }
  bool IsEssentialManager() const override { return false; }
  bool IsRequiredManager() const override { return false; }
  bool IsInitialized() const override { return true; }
  bool IsUpToDate() const override { return _isUpToDate; }
  void Initialize() override {}
  Quib::IStaticContentCdnConfig GetConfig(const Quib::Client::TGetGameContentVersionConfigResponse&) override {
    return {};
  }
  void MatchVersion(const Quib::IStaticContentCdnConfig&) override {}
  void UpdateFiles(const Quib::IStaticContentCdnConfig&) override {}

 private:
  TestFolder _folder;
  int32_t _priority;
  std::string _version;
  bool _isUpToDate = false;
};
