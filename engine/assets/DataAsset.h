#pragma once

#include <string>
#include <string_view>

#include "engine/core/Any.h"
#include "engine/core/Type.h"

namespace Engine {

// Data that files bring and code reads. Assets are shared: changes stay in memory and reach every user, so write to a
// copy (CopyAsset).
struct DataAsset : Object {
  std::string Name, Path;  // Name: the file's without ending, unless the data gives one; Path: of the file it stands in

  // For asset classes that hold others: the sprite `name` of an atlas; the whole of a picture as a sprite ("").
  virtual Object* Part(std::string_view name, const std::type_index& wanted);
  DESCRIBED(DataAsset)
};

// Every file that is nothing else.
struct TextAsset : DataAsset {
  std::string Text() const;
  Bytes Data;
  DESCRIBED(TextAsset)
};

// Who makes an asset at run time needs no place to keep it: it lives until it is destroyed or nobody knows it any more.
Object& AdoptAsset(Owned<Object> asset);
Owned<DataAsset> CopyOfAsset(DataAsset& original);

template <class T>
Ref<T> CreateAsset() {  // constructor defaults
  return static_cast<T&>(AdoptAsset(MakeOwned<T>()));
}
template <class T>
Ref<T> CopyAsset(Ref<T> original) {
  return static_cast<T&>(AdoptAsset(CopyOfAsset(*original)));
}

}  // namespace Engine
