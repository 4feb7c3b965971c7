#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Engine {

// built-in: Assets/BuiltIn, paths without ending
struct
    Resources {  // T: asset class, SceneObject (a template), a component on a template's root, or Object for whatever it is
  template <class T>
  static Ref<T> Load(std::string_view path);  // by path and kind; always the same object; none when missing
  template <class T>
  static std::vector<T*> LoadAll(std::string_view folder);  // by name
  template <class T>
  static Operation<Ref<T>> LoadAsync(std::string_view path);
  template <class T>
  static Ref<T> Read(std::string_view json);  // an unnamed asset or template, for tests
  static Operation<bool> ReleaseUnused();     // ends next frame
};

}  // namespace Engine
