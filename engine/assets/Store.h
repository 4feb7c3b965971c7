#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Engine {

// Describes which objects the requested class accepts: an asset, a template, or a component of a template's root.
struct WantedAsset {
  std::type_index Kind;
  // Returns the asset itself or its matching component; null if the type differs.
  std::function<Object*(Object& candidate)> Pick;

  template <class T>
  static WantedAsset Of();
};

// The files of one folder or bundle, found by path or bare name in any letter case. Each is turned into an object on
// its first load and kept.
struct AssetStore {
  virtual ~AssetStore();
  // Accepts a full path or bare name, with or without extension; "path#part" returns a part of the asset. Null if
  // nothing of the requested type is found.
  Object* Find(std::string_view name, const WantedAsset& wanted);
  std::vector<Object*> FindBelow(std::string_view folder, const WantedAsset& wanted);  // sorted by name
  std::vector<Object*> FindEach(std::string_view name, const WantedAsset& wanted);     // all files of that name
  void ReleaseUnused();
  bool ReleaseUnused(const DataAsset& asset);  // true if the asset belonged to this store and was unloaded
  std::vector<Owned<Object>> TakeLoaded();     // everything still loaded when a bundle closes

 protected:
  struct File {
    std::string Path;
    size_t Start = 0, Size = 0;  // position in the bundle
    Owned<Object> Made;
    bool IsBeingMade = false;
    std::vector<Owned<Object>> Inner;  // templates defined inside it
  };
  virtual Bytes Read(const File& file) const = 0;
  void Add(File file);
  const std::deque<File>& Files() const { return _files; }

 private:
  Object* Make(File& file);
  static bool ReleaseUnused(File& file);
  std::deque<File> _files;
  std::unordered_map<std::string, std::vector<uint32_t>> _byName;  // keys in lower case
};

// Searches all available assets: open bundles, newest first, then the application's folder.
struct AssetSearch {
  static void Open(AssetStore& store);
  static void Close(AssetStore& store);
  static Object* Find(std::string_view name, const WantedAsset& wanted, AssetStore* own = nullptr);
  static AssetStore& Shipped();
};

// Creates assets from files that aren't authored data, such as pictures and sounds, chosen by extension.
struct AssetMaker {
  AssetMaker(std::vector<std::string> endings, Owned<DataAsset> (*make)(const Bytes& data, const std::string& path));
  static Owned<DataAsset> Make(const Bytes& data, const std::string& path);
};

template <class T>
WantedAsset WantedAsset::Of() {
  return {typeid(T), [](Object& candidate) -> Object* {
            if (dynamic_cast<T*>(&candidate)) return &candidate;
            if constexpr (!std::derived_from<T, DataAsset>) {
              if (auto* root = dynamic_cast<SceneObject*>(&candidate)) {
                if (Ref<T> component = root->Find<T>()) return ObjectBehind(component.Get());
              }
            }
            return nullptr;
          }};
}

}  // namespace Engine
