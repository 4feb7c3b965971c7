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

// All scenes and their objects, with the steps that the frame loop runs on them.
struct World {
  static void Start();  // starts with one unnamed scene
  static void End();    // calls the last handlers of all objects and frees them

  static std::vector<Scene*> Scenes();  // in the order of their requests, including those not loaded yet
  static Scene& Add(const std::string& name);
  static void SetLoaded(Scene& scene);
  static void Remove(Scene& scene);  // with all its objects, at the end of the frame
  // Makes every Ref to the object empty now, but frees it at the end of the frame, since its code may still be running.
  static void ReleaseLater(Owned<Object> object);
  static Ref<Scene> Active();
  static void SetActive(Ref<Scene> scene);
  static Scene& Kept();  // created on first use
  static bool IsKept(const Scene& scene);

  // Adds a tree to a scene or a parent and activates it. All its fields must be set.
  static SceneObject& AddTree(Owned<SceneObject> root, Ref<SceneObject> parent);
  static SceneObject& AddTree(Owned<SceneObject> root, Scene& scene, bool shouldActivate = true);
  static void ActivateIfNeeded(SceneObject& object);
  static Owned<SceneObject> CopyOf(SceneObject& original);                          // without parent and scene
  static Component& AddComponent(SceneObject& object, Owned<Component> component);  // calls no handlers yet

  static void StartComponents();  // calls HandleSceneStart of active components that haven't started yet
  static void Frame();
  static void LateFrame();
  static void RunCalls();        // runs what CallLater has scheduled
  static void DestroyPending();  // calls the last handlers of destroyed objects, then frees them
  static void NotifyAll(const char* name,
                        const std::function<void(Component&)>& handler);  // for active, enabled components

  static void Keep(SceneObject& object);
  static void MarkDestroyed(const Ref<Object>& target);
  static void EndHandlers(SceneObject& object);
  static void EndHandlers(Component& component);

 private:
  friend struct SceneObject;
  friend struct Component;
  static void HandleMove(SceneObject& object);
  static void Activate(SceneObject& object);
  static void Deactivate(SceneObject& object);
  static void Enable(Component& component);
  static void Disable(Component& component);
  static void SetDestroyed(SceneObject& object, bool isDestroyed);
  static void Enlist(Component& component, bool getsFrames);
  static SceneObject* ExistingParent(const Ref<SceneObject>& parent);
  static Owned<SceneObject> Detach(SceneObject& object);
  static std::vector<Owned<SceneObject>>& Siblings(const SceneObject& object);
};

}  // namespace Engine
