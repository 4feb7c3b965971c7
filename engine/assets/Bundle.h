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

// A plain tar file whose entries are assets under their paths. While it is open its assets are found like the shipped
// ones; each is made on its first load.
struct Bundle : Object {
  static Ref<Bundle> Open(const std::string& file, uint32_t crc = 0);  // missing or damaged: none; 0: unchecked
  static Operation<Ref<Bundle>> OpenAsync(const std::string& file, uint32_t crc = 0);
  ~Bundle() override;
  template <class T>
  Ref<T> Load(std::string_view name) {  // whole path or bare name, with or without ending, any letter case
    return dynamic_cast<T*>(Find(name, WantedAsset::Of<T>()));
  }
  template <class T>
  Operation<Ref<T>> LoadAsync(std::string_view name) {
    Operation<Ref<T>> operation;
    operation.Finish(Load<T>(name));
    return operation;
  }
  void Unload(bool withAssets);  // true: references to its assets test false
  static void Pack(const std::string& file, const std::vector<std::string>& assets);
  // What lies in the folder is found by its path there: so the same files give the same bundle wherever they lie.
  static Bytes Packed(const std::vector<std::string>& assets, const std::string& folder = "");

 private:
  explicit Bundle(std::shared_ptr<BundleFile> file);
  static Ref<Bundle> Adopt(std::shared_ptr<BundleFile> file);
  Object* Find(std::string_view name, const WantedAsset& wanted);
  std::shared_ptr<BundleFile> _file;
};

// Which bundles there are and what each needs; lies in the main bundle.
struct BundleManifest : DataAsset {
  std::vector<std::string> AllBundles() const;
  std::vector<std::string> AllDependencies(const std::string& bundle) const;  // the indirect ones too
  std::map<std::string, std::vector<std::string>> Bundles;
  DESCRIBED(BundleManifest)
};

}  // namespace Engine
