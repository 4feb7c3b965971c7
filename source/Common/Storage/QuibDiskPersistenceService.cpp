/*
 * Saves and loads whole objects as binary files, in the device's data folder or in the folder of
 * shipped tables. Saving ends in TryWrite, which turns an error into a log entry and false.
 * Loading starts with ReadFile, whose empty result tells the templates in the header that there is
 * nothing to convert.
 */
#include "source/Common/Storage/QuibDiskPersistenceService.h"

#include <filesystem>

#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

std::string QuibDiskPersistenceService::GetFilePath(const std::string& relativePath, bool environmentSpecific) {
  // The prefix goes in front of the whole relative path: with "dev", "cache/a.bin" becomes
  // "dev_cache/a.bin", so the first folder differs too.
  std::string name = environmentSpecific ? PersistenceServiceHelper::GetKey(relativePath) : relativePath;
  return Engine::Device().DataFolder + "/" + name;
}
std::string QuibDiskPersistenceService::GetAssetPath(const std::string& relativePath) {
  return Engine::Device().ShippedFolder + "/" + relativePath;
}

bool QuibDiskPersistenceService::TrySaveBinaryData(const std::string& relativePath, const Engine::Any& value,
                                                   bool environmentSpecific) {
  return TryWrite(GetFilePath(relativePath, environmentSpecific), value);
}
void QuibDiskPersistenceService::SaveBinaryDataAsAsset(const std::string& relativePath, const Engine::Any& value) {
  TryWrite(GetAssetPath(relativePath), value);
}
bool QuibDiskPersistenceService::TryWrite(const std::string& path, const Engine::Any& value) {
  // A none is refused before the file is touched, so earlier content stays.
  if (value.IsNone()) return false;
  try {
    // The object is converted completely before Files::Write is called, so one that can't be
    // converted leaves the old file as it was.
    Engine::Files::Write(path, BinaryObjects::Write(value));
    return true;
  } catch (const Engine::Error& error) {
    QuibDebug::LogError(DebugLogHelper::FormatWithMethodCalls(error.Text()));
    return false;
  }
}

// If the file doesn't exist but its folder does, creates an empty file.
Engine::Bytes QuibDiskPersistenceService::ReadFile(const std::string& path) {
  try {
    if (Engine::Files::Exists(path)) return Engine::Files::ReadBytes(path);
    // The new file reads back as no bytes, the same result as a missing one, but from then on
    // FileExists finds it.
    if (Engine::Files::Exists(std::filesystem::path(path).parent_path())) Engine::Files::Write(path, "");
  } catch (const Engine::Error&) {}  // returns no bytes then
  return {};
}

bool QuibDiskPersistenceService::FileExists(const std::string& relativePath, bool environmentSpecific) {
  return Engine::Files::Exists(GetFilePath(relativePath, environmentSpecific));
}
bool QuibDiskPersistenceService::DeleteBinaryData(const std::string& relativePath, bool environmentSpecific) {
  try {
    Engine::Files::Delete(GetFilePath(relativePath, environmentSpecific));
    return true;
  } catch (const Engine::Error&) { return false; }
}

void QuibDiskPersistenceService::LogUnreadable() { QuibDebug::LogError("Stored data couldn't be read."); }

}  // namespace Quib
