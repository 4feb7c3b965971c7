/*
 * Decides which language's archive of texts is fetched, where its table lies on the device, and
 * when a version check may be reported. GetCtorData turns the chosen language into file names,
 * GetConfig takes the version and the download address from the server's response, and
 * CanHandleHttpError can swap the archive for the default language's. The core and live-ops
 * managers share these steps. The live-ops one also holds back its result until the core check has
 * finished, and then compares both versions.
 */
#include "source/Common/Localization/BaseLocalizationContentManager.h"

#include <filesystem>

#include "engine/assets/Resources.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "protocol/content_versions.h"

namespace Quib {

static constexpr std::string_view _liveOpsSuffix = "_liveops";

// Both tables share the shipped folders, where only the suffix of the file names tells them apart.
// The persistent folders must differ: Initialize deletes each version file but its own, so in a
// common folder the two managers would delete each other's.
static LocaleData LocaleDataBelow(const std::string& folder) {
  std::string shipped = Engine::Device().ShippedFolder + "/Localization/";
  std::string persistent = Engine::Device().DataFolder + "/Localization/" + folder;
  return {shipped, shipped + "Content/", persistent, persistent + "Content/"};
}
LocaleData LocaleContentConstants::BaseLocaleData() { return LocaleDataBelow("Core/"); }
LocaleData LocaleContentConstants::LiveOpsLocaleData() { return LocaleDataBelow("LiveOps/"); }

// ---- Names

LanguageConfig BaseLocalizationContentManager::GetLanguage(bool fallbackOnly) {
  auto languages =
      Engine::Resources::LoadIfThere<LocalizationConfiguration>(LocaleContentConstants::LanguageCfgFilepath);
  // Without a configuration there is nothing to choose from, so English serves as both the
  // device's and the default language.
  if (!languages) return LanguageConfig::English;
  return languages->Choose(fallbackOnly ? "" : Engine::Device().Language);
}

BaseLocalizationStaticContentManagerCtorData BaseLocalizationContentManager::GetCtorData(
    const LocaleData& localeData, const std::string& suffixFileName) {
  LanguageConfig language = GetLanguage();
  // With the Id "en" and the suffix "_liveops", the files are "en_liveops.version" and
  // "en_liveops.tgz", and TableOf expects "en_liveops.csv".
  std::string name = language.Id + suffixFileName;
  return {{.VersionFilename = name + ".version",
           .StreamingVersionFolder = localeData.StreamingAssetsVersionFolder,
           .PersistentVersionFolder = localeData.PersistentVersionFolder,
           .CompressedContentFilename = name + ".tgz",
           .StreamingCompressedContentFolder = localeData.StreamingAssetsCompressedFolder,
           .PersistentContentInflateFolder = localeData.PersistentContentFolder},
          language,
          suffixFileName};
}

BaseLocalizationContentManager::BaseLocalizationContentManager(BaseLocalizationStaticContentManagerCtorData ctorData)
    : BaseStaticContentManager(ctorData), _ctorData(std::move(ctorData)), _defaultLanguage(GetLanguage(true)) {}

std::string BaseLocalizationContentManager::TableOf(const LanguageConfig& language) const {
  return _ctorData.PersistentContentInflateFolder + "data/" + language.Id + _ctorData.SuffixFileName + ".csv";
}

const LanguageConfig& BaseLocalizationContentManager::Language() const {
  // The default language counts only if its table is there and the device language's is not. If
  // neither exists, the device's language is returned. The files are checked at every call, so the
  // answer can change after a download.
  bool isFallback =
      !Engine::Files::Exists(TableOf(_ctorData.LanguageConfigFile)) && Engine::Files::Exists(TableOf(_defaultLanguage));
  return isFallback ? _defaultLanguage : _ctorData.LanguageConfigFile;
}

std::string BaseLocalizationContentManager::GetLocalizationFile() const { return TableOf(Language()); }

// ---- Versions

// The folder contains only one language. A version file for another language describes texts that are no longer there.
void BaseLocalizationContentManager::Initialize() {
  std::error_code error;
  // With the error argument, a folder that doesn't exist yet gives an empty loop instead of an
  // exception.
  for (const auto& file : std::filesystem::directory_iterator(_ctorData.PersistentVersionFolder, error)) {
    bool isOfOther = file.path().extension() == ".version" && file.path().filename() != _ctorData.VersionFilename;
    if (isOfOther) std::filesystem::remove(file.path(), error);
  }
  BaseStaticContentManager::Initialize();
}

IStaticContentCdnConfig BaseLocalizationContentManager::GetConfig(
    const Client::TGetGameContentVersionConfigResponse& response) {
  const auto& versions = response.GameContentInfo->GameContentVersion;
  // If the response doesn't name this type of content, the last known version stays; before the
  // first one it is empty.
  if (auto version = versions.find(ContentType()); version != versions.end()) ContentVersion = version->second;
  return {"https://" + response.GameContentInfo->CdnPath + "/localization/", ContentVersion};
}

// If the server has no texts for this language, tries the default language once.
bool BaseLocalizationContentManager::CanHandleHttpError(int64_t errorCode, const std::string&,
                                                        BaseStaticContentManagerCtorData& contentData) {
  std::string archive = _defaultLanguage.Id + _ctorData.SuffixFileName + ".tgz";
  // The name of the archive also limits the retries: after the swap it equals the default one, so
  // a second 404 returns false. The same holds from the start if the device's language is the
  // default.
  if ((errorCode != 403 && errorCode != 404) || contentData.CompressedContentFilename == archive) return false;
  contentData.CompressedContentFilename = archive;
  return true;
}

// ---- Core

Client::TEGameContentType CoreLocalizationContentManager::ContentType() const {
  return Client::TEGameContentType::LOCALIZATION;
}

void CoreLocalizationContentManager::OnVersionMatched(bool matched, bool success) {
  // Must be set before the base call: the live-ops handler of MatchVersionFinished reads this
  // flag, and would keep its result waiting if it were still false.
  _isVersionMatchFinished = true;
  BaseLocalizationContentManager::OnVersionMatched(matched, success);
}

// ---- Live-ops

LiveOpsLocalizationContentManager::LiveOpsLocalizationContentManager(
    Engine::Ref<CoreLocalizationContentManager> coreManager)
    : BaseLocalizationContentManager(
          GetCtorData(LocaleContentConstants::LiveOpsLocaleData(), std::string(_liveOpsSuffix))),
      _coreManager(std::move(coreManager)) {
  // Needed when the live-ops check ends before the core one: the waiting result is then reported
  // from this handler.
  _coreManager->MatchVersionFinished.Add(Engine::Bind<&LiveOpsLocalizationContentManager::HandleCoreMatched>(this));
}

Client::TEGameContentType LiveOpsLocalizationContentManager::ContentType() const {
  return Client::TEGameContentType::LOCALIZATION_LIVEOPS;
}

IStaticContentCdnConfig LiveOpsLocalizationContentManager::GetConfig(
    const Client::TGetGameContentVersionConfigResponse& response) {
  const auto& versions = response.GameContentInfo->GameContentVersion;
  auto core = versions.find(Client::TEGameContentType::LOCALIZATION);
  // Kept for the comparison in ReportWhenBothAreMatched.
  if (core != versions.end()) _coreVersion = core->second;
  return BaseLocalizationContentManager::GetConfig(response);
}

Engine::Routine LiveOpsLocalizationContentManager::MatchesVersionCR(IStaticContentCdnConfig cdnConfig) {
  // An empty version means that the server has named no live-ops texts so far, so the check counts
  // as matched without the base's check.
  if (cdnConfig.Version.empty()) {
    OnVersionMatched(true, true);
  } else {
    co_await BaseLocalizationContentManager::MatchesVersionCR(cdnConfig);
  }
}

void LiveOpsLocalizationContentManager::OnVersionMatched(bool matched, bool success) {
  _matched = {.Success = success, .MatchesVersion = matched};
  ReportWhenBothAreMatched();
}

void LiveOpsLocalizationContentManager::ReportWhenBothAreMatched() {
  if (!_matched || !_coreManager->VersionMatchFinished()) return;
  // Emptying _matched makes each result go out only once, though both this manager's own check and
  // the core's event lead here.
  auto [success, matched] = *std::exchange(_matched, {});
  bool hasOwnTexts = ContentVersion != _coreVersion;
  // If both versions are "12", there are no separate texts and the result is a match, even after a
  // failed check. With "12" for core and "13" here, it is a match only if the check succeeded and
  // matched. Success is passed on unchanged.
  BaseLocalizationContentManager::OnVersionMatched((matched && success) || !hasOwnTexts, success);
}

}  // namespace Quib
