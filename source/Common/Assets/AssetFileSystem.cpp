#include "source/Common/Assets/AssetFileSystem.h"

#include <cerrno>
#include <charconv>
#include <filesystem>
#include <sstream>

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetFileSystemUpdater.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Storage/FileIO.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

static constexpr int32_t _currentLayout = 2;
// These bundles list the others, and the engine gives them no check sum.
static constexpr std::string_view _staticContentManifestBundleNames[] = {
    "stats", "skills", "ftue", "standalone-windows", "ios", "android"};

static std::string DownloadPath(const std::string& bundleName) {
  return BundleEntry(bundleName, 0, 0, "").DownloadPath();
}
static std::string ListFile() { return Engine::Device().DataFolder + "/availableAssets.data"; }

void BundleDeleter::DeleteBundle(const std::string& bundleName) { Engine::Files::Delete(DownloadPath(bundleName)); }

// ---- Life

AssetFileSystem::AssetFileSystem() { Reset(); }

void AssetFileSystem::Stop() {
  if (!_isInitialized) return;
  _isInitialized = false;
  _lazyWriter.reset();
  _persistentEntriesMap.clear();
  _streamingAssetsFiles.clear();
  _bundlesPathsMap.clear();
  _bundlesPathsCatalog.clear();
}

void AssetFileSystem::Reset() {
  Stop();
  Engine::Routines::Stop(_initialization);  // one that still runs
  _initialization = Engine::Routines::Start(Initialize());
}

Engine::Routine AssetFileSystem::Initialize() {
  _lazyWriter = Engine::MakeOwned<LazyContainerWriter>(_persistentEntriesMap, ListFile());
  co_await DiscardDeprecatedAssetList(ListFile());
  LoadAssetFileSystem(ListFile());
  co_await GetStreamingAssetsFiles();
  _isInitialized = true;
}

Engine::Routine AssetFileSystem::DiscardDeprecatedAssetList(std::string filename) {
  using Preferences = PlayerPrefsPersistenceService;
  if (Preferences::GetInt(EPersistentDataKey::AssetFileSystemVersion, 0) == _currentLayout) co_return;
  co_await Engine::RunInBackground([filename, folder = AssetBundlePaths::AssetBundlesDownloadPath()] {
    Engine::Files::Delete(filename);
    Engine::Files::Delete(folder);
    return true;
  });
  Preferences::SetInt(EPersistentDataKey::AssetFileSystemVersion, _currentLayout);
  Engine::Preferences::Save();  // otherwise the first downloads would be deleted after a kill
}

// ---- What is there

static bool ReadNumber(std::string_view text, uint32_t& number) {
  auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
  return problem == std::errc() && end == text.data() + text.size();
}

static BundleEntryRef ReadLine(const std::string& line) {  // null if the line is invalid
  std::vector<std::string> fields;
  std::istringstream text(line);
  for (std::string field; std::getline(text, field, '|');) fields.push_back(field);
  if (line.ends_with('|')) fields.emplace_back();
  if (fields.empty()) return nullptr;
  auto entry = std::make_shared<BundleEntry>(fields[0], 0, 0, "");
  if (!entry->HasSafeName() || (fields.size() > 1 && !ReadNumber(fields[1], entry->IntegrityCheck))) return nullptr;
  if (fields.size() == 4) {
    if (!ReadNumber(fields[2], entry->CRC)) return nullptr;
    entry->Hash = fields[3];
  }
  return entry;
}

void AssetFileSystem::LoadAssetFileSystem(const std::string& fileName) {
  if (!Engine::Files::Exists(fileName)) return;
  std::string list = Engine::Files::ReadText(fileName);
  std::istringstream lines(list);
  for (std::string line; std::getline(lines, line);) {
    if (BundleEntryRef entry = ReadLine(line)) _persistentEntriesMap[entry->LocalPath] = entry;
  }
  if (!list.empty() && !list.ends_with('\n')) SaveAssetFileSystem();  // cut off: the next line would continue it
}

Engine::Routine AssetFileSystem::GetStreamingAssetsFiles() {
  StreamingAssetsMap files;
  for (const std::string& path : AssetBundlePaths::StreamingAssetsDescriptorPaths()) {
    Engine::Bytes bytes = co_await FileIO::LoadFromStreamingAssets(path);
    if (bytes.empty()) continue;
    try {
      std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
      for (auto& entry : Engine::Json::Read<AssetFileSystemEntryListContainer>(text).List) {
        files.emplace(entry.BundleName, entry);
      }
    } catch (const Engine::Error&) { Engine::Log::WriteException(path); }
  }
  _streamingAssetsFiles = std::move(files);
}

static bool HasDownload(const BundleEntry& entry) {
  std::error_code unreachable;
  return entry.HasSafeName() && std::filesystem::is_regular_file(entry.DownloadPath(), unreachable);
}

AssetFileSystem::DownloadedMap AssetFileSystem::GetDownloadedFiles() const {
  DownloadedMap files;
  for (const auto& [name, entry] : _persistentEntriesMap) {
    if (HasDownload(*entry)) files.emplace(name, entry);
  }
  return files;
}

// ---- Records

// Runs a step that writes to the device. If it fails, tells the player and returns false.
static bool Store(const std::function<void()>& write) {
  try {
    write();
    return true;
  } catch (const std::exception& error) {
    bool isFull = AssetFileSystem::IsDiskFullException(error);
    AssetFileSystem::DispatchIOException(isFull ? EErrorBehaviour::StorageError : EErrorBehaviour::CriticalError,
                                         error.what());
    return false;
  }
}

void AssetFileSystem::UpdateAssetFileSystem(const std::vector<BundleEntryRef>& bundleCatalog) {
  AssetFileSystemUpdater(_bundleDeleter)
      .Update(bundleCatalog, _streamingAssetsFiles, GetDownloadedFiles(), _persistentEntriesMap, _bundlesPathsMap,
              _bundlesPathsCatalog);
  // Written at once. If the game were killed after the next download, the old record would seem to match the new file.
  if (_lazyWriter) _lazyWriter->SaveNow();
}

void AssetFileSystem::SaveAssetFileSystem() {
  if (_lazyWriter) _lazyWriter->Save();
}

bool AssetFileSystem::HasIntegrityChecks(const std::string& bundleName) const {
  return _persistentEntriesMap.contains(bundleName);
}

std::optional<AssetFileSystem::FileIntegrity> AssetFileSystem::TryGetFileIntegrityFromMap(
    const std::string& bundleName) const {
  auto record = _persistentEntriesMap.find(bundleName);
  if (record == _persistentEntriesMap.end()) return std::nullopt;
  return FileIntegrity{record->second->IntegrityCheck, record->second->CRC, record->second->Hash};
}

std::optional<std::string> AssetFileSystem::ResolveBundlePath(const std::string& bundle) const {
  auto place = _bundlesPathsMap.find(bundle);
  if (place == _bundlesPathsMap.end()) return std::nullopt;
  return _bundlesPathsCatalog[size_t(place->second)] + "/" + bundle;
}

int32_t AssetFileSystem::PlaceOf(const std::string& folder, PathCatalog& catalog) {
  auto known = std::find(catalog.begin(), catalog.end(), folder);
  if (known == catalog.end()) known = catalog.insert(known, folder);
  return int32_t(known - catalog.begin());
}

bool AssetFileSystem::AddFile(const BundleEntryRef& bundleEntry, bool forceAdd) {
  if ((!forceAdd && HasIntegrityChecks(bundleEntry->LocalPath)) || !HasDownload(*bundleEntry)) return false;
  AddToAvailableFile(bundleEntry);
  return true;
}

void AssetFileSystem::AddToAvailableFile(const BundleEntryRef& bundleEntry) {
  const std::string& name = bundleEntry->LocalPath;
  bool isNew = !HasIntegrityChecks(name);
  _persistentEntriesMap[name] = bundleEntry;
  if (_lazyWriter && (!isNew || _lazyWriter->IsRunning())) {  // a list that is about to be written lacks the new line
    SaveAssetFileSystem();
  } else if (!Store([&] { Engine::Files::Append(ListFile(), bundleEntry->ToString() + "\n"); })) {
    return;
  }
  _bundlesPathsMap[name] = PlaceOf(AssetBundlePaths::AssetBundlesDownloadPath(), _bundlesPathsCatalog);
}

void AssetFileSystem::RemoveBundlePathForReDownloadFile(const std::string& bundleName) {
  _persistentEntriesMap.erase(bundleName);
  _bundlesPathsMap.erase(bundleName);
  _bundleDeleter.DeleteBundle(bundleName);
  SaveAssetFileSystem();
}

// ---- Whole files

std::optional<uint32_t> AssetFileSystem::CalculateHashFromFile(const std::string& path) {
  try {
    return Engine::Crc32OfFile(path);
  } catch (const Engine::FileError&) { return std::nullopt; }
}

bool AssetFileSystem::CheckBundleFileIntegrity(const BundleEntry& bundleEntry, const std::string& fullFilenamePath) {
  return CalculateHashFromFile(fullFilenamePath) == bundleEntry.IntegrityCheck;
}

bool AssetFileSystem::CheckBundleIntegrity(const BundleEntry& bundleEntry) {
  bool isManifest =
      std::find(std::begin(_staticContentManifestBundleNames), std::end(_staticContentManifestBundleNames),
                bundleEntry.LocalPath) != std::end(_staticContentManifestBundleNames);
  return (bundleEntry.CRC != 0 || isManifest) && CheckBundleFileIntegrity(bundleEntry, bundleEntry.DownloadPath());
}

bool AssetFileSystem::CheckBundleIntegrity(const std::string& bundleName, BundleEntryRef& bundleEntry) const {
  auto record = _persistentEntriesMap.find(bundleName);
  bundleEntry = record == _persistentEntriesMap.end() ? nullptr : record->second;
  if (!bundleEntry || bundleEntry->CRC == 0) return false;
  if (_streamingAssetsFiles.contains(bundleName)) return true;
  auto path = ResolveBundlePath(bundleName);
  return path && CheckBundleFileIntegrity(*bundleEntry, *path);
}

// ---- Full disks

bool AssetFileSystem::IsDiskFullException(const std::exception& exception) {
  const auto* error = dynamic_cast<const Engine::FileError*>(&exception);
  return error && IsDiskFull(error->Code);
}
bool AssetFileSystem::IsDiskFull(std::error_code problem) {
  return problem == std::errc::no_space_on_device || problem.value() == EDQUOT;
}

void AssetFileSystem::DispatchIOException(EErrorBehaviour behaviour, const std::string& errorMessage) {
  Engine::Log::Error(errorMessage);
  Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{
      .Severity = EErrorSeverity::Error, .Behaviour = behaviour, .Code = -1, .ReturnToCityBuilder = false});
}

bool AssetFileSystem::CreateFile(const std::string& directory, const std::string& filename, const Engine::Bytes& data) {
  return Store([&] {
    std::string path = Engine::Files::Inside(directory, filename);
    // Removes only an empty folder. Any other folder is an error.
    if (std::filesystem::is_directory(path)) std::filesystem::remove(path);
    Engine::Files::Write(path, data);
  });
}

}  // namespace Quib
