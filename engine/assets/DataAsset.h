#pragma once

#include <string>
#include <string_view>

#include "engine/core/Any.h"
#include "engine/core/Type.h"

namespace Engine {

// Data that is loaded from files and read by code. Assets are shared: a change stays in memory and affects every user,
// so write to a copy (CopyAsset).
struct DataAsset : Object {
  // Name: from the data, otherwise the file name without extension; Path: of the containing file.
  std::string Name, Path;

  // For assets that contain others. An atlas returns its sprite `name`; a picture returns itself as a sprite for "".
  virtual Object* Part(std::string_view name, const std::type_index& wanted);
  DESCRIBED(DataAsset)
};

// Any file that has no asset class of its own.
struct TextAsset : DataAsset {
  std::string Text() const;
  Bytes Data;
  DESCRIBED(TextAsset)
};

// Takes over an asset made at run time. It lives until it is destroyed. A DataAsset is also freed by
// Resources::ReleaseUnused if no Ref holds it.
Object& AdoptAsset(Owned<Object> asset);
Owned<DataAsset> CopyOfAsset(DataAsset& original);

template <class T>
Ref<T> CreateAsset() {  // with the constructor's default values
  return static_cast<T&>(AdoptAsset(MakeOwned<T>()));
}
template <class T>
Ref<T> CopyAsset(Ref<T> original) {
  return static_cast<T&>(AdoptAsset(CopyOfAsset(*original)));
}

}  // namespace Engine
