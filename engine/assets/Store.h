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

// What an asked-for class accepts: an asset, a template, a component of a template's root.
struct WantedAsset {
  std::type_index Kind;
  std::function<Object*(Object& candidate)> Pick;  // the asset itself or what of it fits; null: another kind

  template <class T>
  static WantedAsset Of();
};

// The files of one folder or bundle, found by path or bare name in any letter case, each made into its object on the
// first load and kept.
struct AssetStore {
  virtual ~AssetStore();
  // Whole path or bare name, with or without ending; "path#part" a part of it. Null: nothing of that kind.
  Object* Find(std::string_view name, const WantedAsset& wanted);
  std::vector<Object*> FindBelow(std::string_view folder, const WantedAsset& wanted);  // by name
  std::vector<Object*> FindEach(std::string_view name, const WantedAsset& wanted);     // of that bare name, by path
  void ReleaseUnused();
  bool ReleaseUnused(const DataAsset& asset);  // true: it was from here, and is gone
  std::vector<Owned<Object>> TakeLoaded();     // what a closing bundle leaves behind

 protected:
  struct File {
    std::string Path;
    size_t Start = 0, Size = 0;  // in a bundle
    Owned<Object> Made;
    bool IsBeingMade = false;
    std::vector<Owned<Object>> Inner;  // templates that stand in it
  };
  virtual Bytes Read(const File& file) const = 0;
  void Add(File file);
  const std::deque<File>& Files() const { return _files; }

 private:
  Object* Make(File& file);
  static bool ReleaseUnused(File& file);
  std::deque<File> _files;
  std::unordered_map<std::string, std::vector<uint32_t>> _byName;  // in small letters
};

// Everything that can be found now: open bundles, newest first, then the folder of the application.
struct AssetSearch {
  static void Open(AssetStore& store);
  static void Close(AssetStore& store);
  static Object* Find(std::string_view name, const WantedAsset& wanted, AssetStore* own = nullptr);
  static AssetStore& Shipped();
};

// Makes assets out of files that are no authored data, by their ending: pictures, sounds.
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
