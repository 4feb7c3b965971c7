/*
 * Keeps one archive of content unpacked on the device. Initialize installs the shipped archive if
 * the content is missing or damaged, MatchVersion compares versions and may install the shipped
 * archive too, and UpdateFiles downloads the wanted version. These three start routines that end
 * by raising an event, and they install through UpdatePersistentFiles, where _isInstalling lets
 * one installation run at a time. The version file records what is installed, and a checksum file
 * beside it lets the next start notice changed or lost files.
 */
#include "source/Common/Content/BaseStaticContentManager.h"

#include <filesystem>
#include <set>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "source/Common/Assets/InitialContentDownloadDebugger.h"
#include "source/Common/Storage/FileIO.h"

namespace Quib {

static constexpr std::string_view _utf8Mark = "\xEF\xBB\xBF";
static constexpr int32_t _maxRetryCount = 3;

static std::string TrimEnd(std::string_view text, std::string_view characters) {
  // If the text has no other characters, find_last_not_of gives npos, and npos + 1 wraps to 0, so
  // the result is empty.
  return std::string(text.substr(0, text.find_last_not_of(characters) + 1));
}
static std::string Trim(std::string_view text) {
  constexpr std::string_view characters = "\r\n ";
  // For a text of nothing but these characters, find_first_not_of gives npos. It is limited to the
  // size because remove_prefix must not go beyond the end.
  text.remove_prefix(std::min(text.find_first_not_of(characters), text.size()));
  return TrimEnd(text, characters);
}
static void DeleteIfPossible(const std::string& path) {
  try {
    Engine::Files::Delete(path);
  } catch (const Engine::Error&) { Engine::Log::WriteException("Old content couldn't be deleted"); }
}

// ---- Whether the files are intact: if texts were lost, their keys would be shown forever

static std::string CheckPathOf(const std::string& versionPath) { return versionPath + ".check"; }
// Runs one CRC-32 through the files, each result being the start value for the next file. The set
// sorts the paths: directories are listed in no fixed order, and another order would give another
// checksum.
static std::string CheckOf(const std::string& folder) {
  std::set<std::string> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) files.insert(entry.path().string());
  }
  uint32_t check = 0;
  for (const std::string& file : files) check = Engine::Crc32(Engine::Files::ReadBytes(file), check);
  return std::to_string(check);
}
static bool IsAsInstalled(const std::string& versionPath, const std::string& folder) {
  if (!Engine::Files::Exists(versionPath) || !Engine::Files::Exists(folder)) return false;
  const std::string check = CheckPathOf(versionPath);
  if (!Engine::Files::Exists(check)) return true;  // older versions of the game wrote no checksum
  try {
    return Engine::Files::ReadText(check) == CheckOf(folder);
  } catch (const Engine::Error&) { return false; }
}

BaseStaticContentManager::BaseStaticContentManager(BaseStaticContentManagerCtorData ctorData)
    : _data(std::move(ctorData)) {}

// ---- What the device already has

void BaseStaticContentManager::Initialize() {
  if (_isInitializing) return;  // the running call notifies all callers
  _isInitializing = true;
  _contentFolder = _data.PersistentContentInflateFolder;
  Engine::Routines::Start(InitializeCR());
}

Engine::Routine BaseStaticContentManager::InitializeCR() {
  _isUpToDate = false;
  co_await Engine::Until([this] { return !_isInstalling; });  // half-installed content would count as damaged
  if (IsAsInstalled(_data.PersistentVersionFilePath(), _data.PersistentContentInflateFolder)) {
    FinishInitialization(true);
    co_return;
  }
  // The version goes first. If the game stops before the folder is deleted, the next start finds
  // no version file and cleans up again.
  DeleteVersionFile();
  DeleteIfPossible(_data.PersistentContentInflateFolder);

  Engine::Bytes version = co_await FileIO::LoadFromStreamingAssets(_data.StreamingVersionFilePath());
  Engine::Bytes archive;
  if (!version.empty()) archive = co_await FileIO::LoadFromStreamingAssets(_data.StreamingCompressedFilePath());
  // Starts as true, and only a failed installation changes it. So without a shipped version or
  // archive the initialization still succeeds, with nothing installed.
  auto successInfo = std::make_shared<SuccessInfo>();
  if (!archive.empty()) {  // otherwise the first update downloads the content
    co_await UpdatePersistentFiles(TrimEnd(FileIO::TextOf(version), "\r\n"), std::move(archive), successInfo);
  }
  FinishInitialization(successInfo->WasSuccessful);
}

// Sets the state and cleans up before it raises the event, so a listener can already query the
// result or call Initialize again.
void BaseStaticContentManager::FinishInitialization(bool wasSuccessful) {
  _isInitializing = false;
  _isInitialized = wasSuccessful;
  if (!wasSuccessful) CleanUpDueToErrors();
  InitializationFinished.Raise(*this, {wasSuccessful});
}

void BaseStaticContentManager::CleanUpDueToErrors() {
  DeleteVersionFile();
  DeleteIfPossible(_data.PersistentVersionFolder);
  DeleteIfPossible(_data.PersistentContentInflateFolder);
}

// The checksum file may stay behind, because IsAsInstalled looks for the version file first.
void BaseStaticContentManager::DeleteVersionFile() { DeleteIfPossible(_data.PersistentVersionFilePath()); }

// ---- Installation

static std::string ReadVersion(const std::string& path) {  // "" if it is unknown
  try {
    return Engine::Files::Exists(path) ? Trim(Engine::Files::ReadText(path)) : "";
  } catch (const Engine::Error&) { return ""; }
}
// An empty version still leaves a file, which holds just the byte order mark. So for IsAsInstalled
// the file exists, and the checksum decides.
static void WriteVersion(const std::string& path, const std::string& version) {
  Engine::Files::Write(path, std::string(_utf8Mark) + version);
}

// The version is unknown while the content changes. So the content is installed again if the game stops in between.
static bool Install(const std::string& versionPath, const std::string& version, Engine::Bytes archive,
                    const std::string& folder) {
  // Has to be read before the file is blanked below, since a failed installation writes this
  // version back.
  std::string installed = ReadVersion(versionPath);
  bool isInstalled = false;
  try {
    // Thrown before the version is blanked or a file is touched, so the old content stays under
    // its old version.
    if (archive.empty()) throw Engine::FormatError("The archive is empty for " + folder + ".");
    WriteVersion(versionPath, "");
    Engine::Unpack(std::move(archive), folder);
    // Computed from the unpacked files, as IsAsInstalled does it later, and stored before the
    // version, so that a new version never stands there without its checksum.
    Engine::Files::Write(CheckPathOf(versionPath), CheckOf(folder));
    isInstalled = true;
  } catch (const Engine::Error&) { Engine::Log::WriteException("Content could not be installed"); }
  WriteVersion(versionPath, isInstalled ? version : installed);
  return isInstalled;
}

Engine::Routine BaseStaticContentManager::UpdatePersistentFiles(std::string version, Engine::Bytes archive,
                                                                std::shared_ptr<SuccessInfo> successInfo) {
  // Holds its own copies of the paths and owns the archive, so the background work doesn't touch
  // the manager's members. It is mutable because it moves the archive on.
  auto install = [path = _data.PersistentVersionFilePath(), folder = _data.PersistentContentInflateFolder,
                  version = std::move(version), archive = std::move(archive)]() mutable {
    return Install(path, version, std::move(archive), folder);
  };
  co_await Engine::Until([this] { return !_isInstalling; });  // of an earlier start
  // Nothing may be awaited between the end of the wait and this line, or another waiting routine
  // could start a second installation in the same folder.
  _isInstalling = true;
  if (!co_await Engine::RunInBackground(std::move(install))) successInfo->Failure();
  _isInstalling = false;
}

// ---- Versions

void BaseStaticContentManager::MatchVersion(const IStaticContentCdnConfig& cdnConfig) {
  Engine::Routines::Start(MatchesVersionCR(cdnConfig));
}

// Takes the config by value because the routine can outlive the caller's reference. With "1.4"
// installed and "1.5" wanted, a shipped "1.5" is installed from the game's own files without a
// download; with a shipped "1.4" the match fails and the content has to be updated.
Engine::Routine BaseStaticContentManager::MatchesVersionCR(IStaticContentCdnConfig cdnConfig) {
  std::string shipped =
      Trim(FileIO::TextOf(co_await FileIO::LoadFromStreamingAssets(_data.StreamingVersionFilePath())));
  std::string installed = ReadVersion(_data.PersistentVersionFilePath());
  // An unknown version is empty and must not match, even if the config's version is empty too.
  bool isInstalled = !installed.empty() && installed == cdnConfig.Version;
  auto successInfo = std::make_shared<SuccessInfo>();
  if (!isInstalled && !shipped.empty() && shipped == cdnConfig.Version) {
    Engine::Bytes archive = co_await FileIO::LoadFromStreamingAssets(_data.StreamingCompressedFilePath());
    co_await UpdatePersistentFiles(shipped, std::move(archive), successInfo);
    isInstalled = true;
  }
  OnVersionMatched(isInstalled, successInfo->WasSuccessful);
}

void BaseStaticContentManager::OnVersionMatched(bool matched, bool success) {
  _isUpToDate = matched;
  MatchVersionFinished.Raise(*this, {.Success = success, .MatchesVersion = matched});
}

// ---- Update

void BaseStaticContentManager::UpdateFiles(const IStaticContentCdnConfig& cdnConfig) {
  Engine::Routines::Start(UpdateFilesCR(cdnConfig));
}

Engine::Routine BaseStaticContentManager::UpdateFilesCR(IStaticContentCdnConfig cdnConfig) {
  _httpRetryCount = 0;
  int32_t persistenceRetryCount = 0;
  BaseStaticContentManagerCtorData names = _data;  // an error may change them, for this update alone
  bool wasSuccessful = false, isRetry = true;
  while (isRetry) {
    // Built anew for each attempt, because CanHandleHttpError may have changed the file name in
    // `names`.
    std::string url = BuildUri({cdnConfig.CdnBasePath, cdnConfig.Version, names.CompressedContentFilename});
    Engine::WebRequest request("GET", url);
    request.StallSeconds = ContentStallSeconds;
    Engine::WebReply reply = co_await request.Send();
    if (reply.Result == Engine::WebResult::Success && reply.Status == 200) {
      // The size has to be taken here, before the body is moved into the installation.
      InitialContentDownloadDebugger::Instance().AddDownloadedStaticContent(reply.Body.size(), *this);
      auto successInfo = std::make_shared<SuccessInfo>();
      co_await UpdatePersistentFiles(cdnConfig.Version, std::move(reply.Body), successInfo);
      wasSuccessful = successInfo->WasSuccessful;
      // The count is compared before it goes up: failures see 0, 1, 2 and 3, and the last one ends
      // the loop. So a broken archive is downloaded and installed at most four times.
      isRetry = !wasSuccessful && persistenceRetryCount++ < _maxRetryCount;
    } else {
      bool hasResponse = reply.Result != Engine::WebResult::ConnectionError;  // not one that broke off
      isRetry = CanHandleHttpError(hasResponse ? reply.Status : 0, url, names);
    }
  }
  if (wasSuccessful) InitialContentDownloadDebugger::Instance().AddLocalizationSize(*this);
  _isUpToDate = true;  // the content from before is good enough
  UpdateFilesFinished.Raise(*this, {.Success = wasSuccessful, .IsRequired = IsRequiredManager()});
}

bool BaseStaticContentManager::CanHandleHttpError(int64_t, const std::string&, BaseStaticContentManagerCtorData&) {
  // The count goes up before it is compared, so the third failed request gives 3 < 3 and ends the
  // update. Installations in between don't reset it.
  return ++_httpRetryCount < _maxRetryCount;
}

std::string BaseStaticContentManager::BuildUri(const std::vector<std::string>& components) {
  std::string address;
  for (const std::string& component : components) {
    // Looks at the address so far, not at the previous component, so an empty component doesn't
    // double the slash: "a", "" and "b" become "a", "a/" and "a/b".
    if (!address.empty() && !address.ends_with('/') && !component.starts_with('/')) address += '/';
    address += component;
  }
  return Engine::EscapeUrl(address, true);
}

}  // namespace Quib
