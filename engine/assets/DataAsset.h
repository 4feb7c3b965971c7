#pragma once

#include "engine/core/Any.h"
#include "engine/core/Type.h"

namespace Engine {

struct DataAsset : Object {
  std::string Name, Path;
};  // Name: the file's without ending, unless the data gives one; changes stay in memory
struct TextAsset : DataAsset {
  std::string Text() const;
  Bytes Data;
};
template <class T>
Ref<T> CreateAsset();  // constructor defaults
template <class T>
Ref<T> CopyAsset(Ref<T> original);

}  // namespace Engine
