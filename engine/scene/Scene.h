#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Engine {

// A loaded set of top-level objects.
struct Scene : Object {
  std::string Name;
  bool IsLoaded() const { return _isLoaded; }
  std::vector<SceneObject*> Roots() const;

 private:
  friend struct World;
  friend struct SceneObject;
  bool _isLoaded = false;
  std::vector<Owned<SceneObject>> _roots;
  DESCRIBED(Scene)
};

// All that lives in scenes, and the steps in which the frame loop drives it.
struct World {
  static void Start();  // with one nameless scene
  static void End();    // handlers and memory of everything

  static std::vector<Scene*> Scenes();  // pending ones too, in order of asking
  static Scene& Add(const std::string& name);
  static void SetLoaded(Scene& scene);
  static void Remove(Scene& scene);  // with all its objects, at the end of the frame
  // Reads as missing from now on; whoever is at work with it still finds it until the frame ends.
  static void LetGo(Owned<Object> object);
  static Ref<Scene> Active();
  static void SetActive(Ref<Scene> scene);
  static Scene& Kept();  // made when first asked
  static bool IsKept(const Scene& scene);

  // A tree whose fields are all filled joins a scene or a parent and comes to life.
  static SceneObject& Join(Owned<SceneObject> root, Ref<SceneObject> parent);
  static SceneObject& Join(Owned<SceneObject> root, Scene& scene, bool comesToLife = true);
  static void ComeToLife(SceneObject& object);
  static Owned<SceneObject> CopyOf(SceneObject& original);                          // belongs to nothing yet
  static Component& AddComponent(SceneObject& object, Owned<Component> component);  // without any handler yet

  static void StartComponents();  // HandleSceneStart of those that came to life since
  static void Frame();
  static void LateFrame();
  static void RunCalls();  // CallLater
  static void Bury();      // handlers of everything destroyed, then its memory
  static void Tell(const char* name, const std::function<void(Component&)>& handler);  // all active and enabled ones

  static void Keep(SceneObject& object);
  static void MarkDestroyed(const Ref<Object>& x);
  static void EndHandlers(SceneObject& object);
  static void EndHandlers(Component& component);

 private:
  friend struct SceneObject;
  friend struct Component;
  static void Arrive(SceneObject& object);
  static void Activate(SceneObject& object);
  static void Deactivate(SceneObject& object);
  static void Enable(Component& component);
  static void Disable(Component& component);
  static void Mark(SceneObject& object, bool isDestroyed);
  static void Enlist(Component& component, bool getsFrames);
  static SceneObject* Present(const Ref<SceneObject>& parent);
  static Owned<SceneObject> TakeOut(SceneObject& object);
  static std::vector<Owned<SceneObject>>& Siblings(const SceneObject& object);
};

}  // namespace Engine
