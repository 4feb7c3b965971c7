#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Routine.h"

namespace Engine {

struct Bundle : Object {
  static Ref<Bundle> Open(const std::string& file, uint32_t crc = 0);  // missing or damaged: none; 0: unchecked
  static Operation<Ref<Bundle>> OpenAsync(const std::string& file, uint32_t crc = 0);
  template <class T>
  Ref<T> Load(std::string_view name);  // whole path or bare name, with or without ending, any letter case
  template <class T>
  Operation<Ref<T>> LoadAsync(std::string_view name);
  void Unload(bool withAssets);  // true: references to its assets test false
  static void Pack(const std::string& file, const std::vector<std::string>& assets);
};
struct BundleManifest : DataAsset {
  std::vector<std::string> AllBundles() const;
  std::vector<std::string> AllDependencies(const std::string& bundle) const;
};

}  // namespace Engine
