#include "source/Common/Assets/DataBundle.h"

#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetFileSystem.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DataBundle::DataBundle(AssetFileSystem& fileSystem, std::string folder, std::string name, std::string failure)
    : _fileSystem(fileSystem), _folder(std::move(folder)), _name(std::move(name)), _failure(std::move(failure)) {}

std::string DataBundle::DownloadPath() const { return AssetBundlePaths::AssetBundlesDownloadPath() + "/" + _name; }

std::pair<std::string, uint32_t> DataBundle::Find() const {
  auto record = _fileSystem->TryGetFileIntegrityFromMap(_name);  // empty if the file was never checked
  if (record && Engine::Files::Exists(DownloadPath())) return {DownloadPath(), record->IntegrityCheck};
  return {Engine::Device().ShippedFolder + "/" + _folder + "/" + _name, 0};
}

Engine::Ref<Engine::Bundle> DataBundle::GetOrLoad() {
  if (_loaded) return _loaded;
  auto [path, checkSum] = Find();
  _loaded = Engine::Bundle::Open(path, checkSum);
  if (!_loaded) HandleUnreadable();
  return _loaded;
}

void DataBundle::GetOrLoadAsync(BundleCallback onComplete) {
  if (_loaded) {
    onComplete(_loaded);
  } else {
    Engine::Routines::Start(Load(std::move(onComplete)));
  }
}

Engine::Routine DataBundle::Load(BundleCallback onComplete) {
  const auto file = Find();
  Engine::Ref<Engine::Bundle> opened = co_await Engine::Bundle::OpenAsync(file.first, file.second);
  if (!_loaded && Find() == file) {
    _loaded = opened;
    if (!_loaded) HandleUnreadable();
  } else {  // another call was faster, or a newer bundle has arrived
    if (opened) opened->Unload(true);
    GetOrLoad();
  }
  onComplete(_loaded);
}

// A damaged download is repeated at the next start. A bundle that ships with the game stays.
void DataBundle::HandleUnreadable() const {
  const std::string path = Find().first;
  QuibDebug::LogErrorFormat(_failure, path);
  if (path != DownloadPath()) return;
  _fileSystem->RemoveBundlePathForReDownloadFile(_name);
  AssetBundleManager::SendErrorMessageRequestReset();
}

void DataBundle::Unload() {
  if (_loaded) _loaded->Unload(true);
  _loaded = {};
}

}  // namespace Quib
