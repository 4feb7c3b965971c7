#pragma once

#include "engine/assets/Bundle.h"

namespace Quib {

class AssetFileSystem;

// Data of the battle rules: a bundle that ships with the game, or a newer one that was downloaded. It stays open from
// its first use until it is unloaded.
class DataBundle : public Engine::Object {
 public:
  using BundleCallback = Engine::Callback<void(Engine::Ref<Engine::Bundle>)>;

  // folder: of the shipped bundle. failure: the text for the log; {0} stands for the file's path.
  DataBundle(AssetFileSystem& fileSystem, std::string folder, std::string name, std::string failure);
  // Null if it can't be opened; if it was downloaded, the player then sees an error.
  Engine::Ref<Engine::Bundle> GetOrLoad();
  void GetOrLoadAsync(BundleCallback onComplete);
  void Unload();

 private:
  Engine::Routine Load(BundleCallback onComplete);
  std::string DownloadPath() const;
  std::pair<std::string, uint32_t> Find() const;  // its file, and the check sum of a download
  void HandleUnreadable() const;

  const Engine::Ref<AssetFileSystem> _fileSystem;
  const std::string _folder, _name, _failure;
  Engine::Ref<Engine::Bundle> _loaded;
};

}  // namespace Quib
