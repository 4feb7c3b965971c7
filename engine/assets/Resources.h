#pragma once

#include <string_view>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/assets/Store.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Engine {

// The built-in assets below Assets/BuiltIn, named by path without extension. T is an asset class, SceneObject (a
// template), a component on a template's root, or Object for any of them.
struct Resources {
  // Returns the same object until it is unloaded; empty, with an error logged, if missing.
  template <class T>
  static Ref<T> Load(std::string_view path) {
    return dynamic_cast<T*>(FindNeeded(path, WantedAsset::Of<T>()));
  }
  template <class T>
  static Ref<T> LoadIfThere(std::string_view path) {  // the same without the error
    return dynamic_cast<T*>(Find(path, WantedAsset::Of<T>()));
  }
  template <class T>
  static std::vector<T*> LoadAll(std::string_view folder) {  // sorted by name
    std::vector<T*> all;
    for (Object* found : FindBelow(folder, WantedAsset::Of<T>())) all.push_back(dynamic_cast<T*>(found));
    return all;
  }
  // Returns the files that features provide under the same name, such as Assets/Features/*/screens.asset.
  template <class T>
  static std::vector<T*> LoadEach(std::string_view name) {
    std::vector<T*> all;
    for (Object* found : AssetSearch::Shipped().FindEach(name, WantedAsset::Of<T>()))
      all.push_back(dynamic_cast<T*>(found));
    return all;
  }
  template <class T>
  static Operation<Ref<T>> LoadAsync(std::string_view path) {
    Operation<Ref<T>> operation;
    operation.Finish(Load<T>(path));
    return operation;
  }
  template <class T>
  static Ref<T> Read(std::string_view json) {  // an unnamed asset or template, for tests
    Object* read = ReadUnnamed(json);
    return read ? dynamic_cast<T*>(WantedAsset::Of<T>().Pick(*read)) : nullptr;
  }
  // Unloads this asset, also from a bundle, if no Ref holds it in the next frame.
  static void Release(const Ref<Object>& asset);
  static Operation<bool> ReleaseUnused();  // unloads data assets that no Ref holds, in the next frame

 private:
  static Object* Find(std::string_view path, const WantedAsset& wanted);
  static Object* FindNeeded(std::string_view path, const WantedAsset& wanted);
  static std::vector<Object*> FindBelow(std::string_view folder, const WantedAsset& wanted);
  static Object* ReadUnnamed(std::string_view json);
};

}  // namespace Engine
