#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/assets/Store.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Engine {

struct BundleFile;

// A plain tar file whose entries are assets, named by their paths. While it is open, its assets are found like those
// that ship with the game; each is created on its first load.
struct Bundle : Object {
  static Ref<Bundle> Open(const std::string& file, uint32_t crc = 0);  // empty if missing or damaged; crc 0: unchecked
  static Operation<Ref<Bundle>> OpenAsync(const std::string& file, uint32_t crc = 0);
  ~Bundle() override;
  template <class T>
  Ref<T> Load(std::string_view name) {  // full path or bare name, with or without extension, in any letter case
    return dynamic_cast<T*>(Find(name, WantedAsset::Of<T>()));
  }
  template <class T>
  Operation<Ref<T>> LoadAsync(std::string_view name) {
    Operation<Ref<T>> operation;
    operation.Finish(Load<T>(name));
    return operation;
  }
  void Unload(bool withAssets);  // true: references to its assets become empty
  static void Pack(const std::string& file, const std::vector<std::string>& assets);
  // Packs the assets under their paths relative to `folder`, so the same files give the same bundle wherever they are.
  static Bytes Packed(const std::vector<std::string>& assets, const std::string& folder = "");

 private:
  explicit Bundle(std::shared_ptr<BundleFile> file);
  static Ref<Bundle> Adopt(std::shared_ptr<BundleFile> file);
  Object* Find(std::string_view name, const WantedAsset& wanted);
  std::shared_ptr<BundleFile> _file;
};

// Lists all bundles and their dependencies; stored in the main bundle.
struct BundleManifest : DataAsset {
  std::vector<std::string> AllBundles() const;
  std::vector<std::string> AllDependencies(const std::string& bundle) const;  // including indirect ones
  std::map<std::string, std::vector<std::string>> Bundles;
  DESCRIBED(BundleManifest)
};

}  // namespace Engine
