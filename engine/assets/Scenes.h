#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

namespace Engine {

ENUM(SceneMode, Single, Additive);
struct Scene : Object {
  std::string Name;
  bool IsLoaded() const;
  std::vector<SceneObject*> Roots() const;
};  // stands in scene/Scene.h, with the list of loaded scenes
struct SceneLoad : Operation<Ref<Scene>> {
  void SetActivation(bool isAllowed);
};
struct Scenes {
  static SceneLoad Load(const std::string& name, SceneMode mode = SceneMode::Single,
                        bool activate = true);  // "": the first scene. Never inside the call: next step 1
  static void Unload(const std::string& name);  // next step 1
  static std::vector<Scene*> All();             // pending ones too, in order of asking; IsLoaded tells
  static Ref<Scene> Find(std::string_view name);
  static Ref<Scene> Active();
  static void SetActive(Ref<Scene> scene);  // where new top-level objects go
  static Event<Scene&, SceneMode>& Loaded();
  static Event<Scene&>& Unloaded();
  template <class T>
  static std::vector<T*> FindAll(bool inactiveToo = false);   // all loaded scenes, kept objects too
  static Ref<SceneObject> FindObject(std::string_view name);  // active, exact
  static bool Deliver(std::string_view object, std::string_view operation,
                      const std::string& text);  // from the native side: FindObject, then Call
  static int32_t Layer(std::string_view name);   // from project.asset; unknown: -1
  static int32_t LayerMask(std::initializer_list<std::string_view> names);
};

}  // namespace Engine
