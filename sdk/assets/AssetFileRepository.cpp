#include "sdk/assets/AssetFileRepository.h"

#include "engine/core/Error.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::Assets {

using ErrorReporter::ErrorReporterPackage;

static const std::string _logTag = "[AssetFileRepository]";

static void Note(const std::string& message) {
  if (auto reporter = ErrorReporterPackage::ErrorReporterApi) reporter->Log(_logTag + message);
}

static const std::string& Checked(const std::string& name) {
  if (name.empty()) throw Engine::ArgumentError("Asset name cannot be null or empty", "AssetFileRepository");
  return name;
}

static MountPoint& FindMountPoint() {
  static const std::string identifier = "brisomi-assets";
  auto& mountPoints = KestrixServiceFactory::GetService<MountPointService>();
  mountPoints.AddLegacyPathForPersistentStorageIdentifier(identifier, "Brisomi/Assets/Files");
  return mountPoints.GetMountPointForLocalPersistentStorage(identifier);
}
AssetFileRepository::AssetFileRepository() : _mountPoint(FindMountPoint()) {}

bool AssetFileRepository::StoreAsset(const std::string& name, const Engine::Bytes& data) {
  if (data.empty()) {
    Note(" Data provided for file " + Checked(name) + " to cache repository is null");
    return false;
  }
  if (ExistsAsset(name)) Note(" File " + name + " already exists on the cache repository, it will be replaced.");
  return Write(name, data, "creating");
}

bool AssetFileRepository::UpdateAsset(const std::string& name, const Engine::Bytes& data) {
  return Write(Checked(name), data, "updating");
}

bool AssetFileRepository::Write(const std::string& name, const Engine::Bytes& data, const std::string& doing) {
  try {
    _mountPoint.WriteAllBytes(name, data);
    return true;
  } catch (const std::exception&) {
    if (auto reporter = ErrorReporterPackage::ErrorReporterApi) {
      reporter->ReportException(std::current_exception(), _logTag + " Exception " + doing + " file " + name);
    }
    return false;
  }
}

bool AssetFileRepository::DeleteAsset(const std::string& name) {
  if (!ExistsAsset(name)) {
    Note(" Error trying to delete asset " + name + ". Asset doesn't exist.");
    return false;
  }
  _mountPoint.DeleteFile(name);
  return true;
}

bool AssetFileRepository::ExistsAsset(const std::string& name) const { return _mountPoint.Exists(Checked(name)); }
Engine::Bytes AssetFileRepository::GetAssetData(const std::string& name) const {
  return _mountPoint.ReadAllBytes(Checked(name));
}
std::string AssetFileRepository::GetFullAssetPath(const std::string& name) const {
  return _mountPoint.ConvertRelativeMountPointPathToFullPath(Checked(name));
}

}  // namespace Kestrix::Assets
