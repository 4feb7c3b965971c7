#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

namespace Engine {

ENUM(SceneMode, Single, Additive);

struct PendingScene;
struct SceneLoad : Operation<Ref<Scene>> {
  // A load that isn't allowed to activate stays pending for any time; it runs nothing and blocks no other load.
  void SetActivation(bool isAllowed);
  std::shared_ptr<PendingScene> Pending;
};

// Scene files, shipped or in open bundles, by bare name.
struct Scenes {
  // Loads a scene at the start of the next frame, never during the call; "" means the first scene. An unknown name logs
  // an error and the operation ends with an empty result.
  static SceneLoad Load(const std::string& name, SceneMode mode = SceneMode::Single, bool activate = true);
  static void Unload(const std::string& name);  // next frame
  static std::vector<Scene*> All();             // in order of creation; also pending scenes and that of kept objects
  static Ref<Scene> Find(std::string_view name);
  static Ref<Scene> Active();
  static void SetActive(Ref<Scene> scene);  // new top-level objects are added to this scene
  static Event<Scene&, SceneMode>& Loaded();
  static Event<Scene&>& Unloaded();
  // Searches all loaded scenes and the objects that are kept between scenes.
  template <class T>
  static std::vector<T*> FindAll(bool inactiveToo = false) {
    std::vector<T*> all;
    for (Scene* scene : World::Scenes()) {
      for (SceneObject* root : scene->Roots()) {
        if (!inactiveToo && !root->IsActive()) continue;
        auto below = root->FindAllBelow<T>(inactiveToo);
        all.insert(all.end(), below.begin(), below.end());
      }
    }
    return all;
  }
  static Ref<SceneObject> FindObject(std::string_view name);  // active objects only, exact name
  // Called by native code: runs `operation` on the object that FindObject returns.
  static bool Deliver(std::string_view object, std::string_view operation, const std::string& text);
  static int32_t Layer(std::string_view name);  // from project.asset; unknown: -1
  static int32_t LayerMask(std::initializer_list<std::string_view> names);
  static std::optional<Color> FindColor(const std::string& name);  // also from project.asset
};

}  // namespace Engine
