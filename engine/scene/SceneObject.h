#pragma once

#include "engine/core/Any.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Engine {

struct SceneObject final : Object {  // also the root of an object template: then it is in no scene and gets no handlers
  static SceneObject& Create(std::string name, Ref<SceneObject> parent = {});  // active, layer 0, in the active scene
  std::string Name, Tag;
  int32_t Layer = 0;              // this object only; any number
  bool IsActive() const;          // its own flag
  bool IsActiveInScene() const;   // and those of all above
  void SetActive(bool isActive);  // handlers of all below run inside the call; false also ends their routines
  bool IsTemplate() const;
  Ref<Scene> GetScene() const;

  Ref<SceneObject> Parent() const;
  void SetParent(Ref<SceneObject> parent, bool keepWorldPlace = true);  // none: top level; becomes the last child
  std::vector<SceneObject*> Children() const;                           // a copy: the tree may change while you walk it
  Ref<SceneObject> Child(std::string_view nameOrPath) const;            // direct child, or "A/B"
  SceneObject& Root();
  bool IsBelow(const SceneObject& other) const;  // itself counts
  int32_t SiblingIndex() const;
  void SetSiblingIndex(int32_t index);  // clamped

  template <class T>
  T& Add();  // any class derived from Component
  Component& Add(const Type& type);
  template <class T>
  T& Require();  // the one there, else a new one: also for the companions a component needs, in its HandleCreation
  template <class T>
  Ref<T> Find() const;  // first in order of adding; T: class, base or interface
  Ref<Component> Find(const Type& type) const;
  template <class T>
  std::vector<T*> FindAll() const;
  template <class T>
  Ref<T> FindBelow(bool inactiveToo = false) const;  // itself first (always), then depth first
  template <class T>
  std::vector<T*> FindAllBelow(bool inactiveToo = false) const;
  template <class T>
  Ref<T> FindAbove(bool inactiveToo = true) const;  // itself first, then parent by parent
  template <class T>
  std::vector<T*> FindAllAbove(bool inactiveToo = true) const;

  Vector3 Position() const, LocalPosition() const, LocalScale() const, Angles() const, LocalAngles() const,
      Forward() const;
  Quaternion Rotation() const, LocalRotation() const;
  void SetPosition(Vector3 p), SetLocalPosition(Vector3 p), SetLocalScale(Vector3 s), SetAngles(Vector3 a),
      SetLocalAngles(Vector3 a), SetForward(Vector3 f);
  void SetRotation(Quaternion r), SetLocalRotation(Quaternion r);
  Vector3 ToWorld(Vector3 localPoint) const;
  Vector3 ToLocal(Vector3 worldPoint) const;
  Matrix4 LocalToWorld() const;

  bool Call(std::string_view operation,
            Any argument = {});  // on every component that has it; nobody: false and an error line
};
template <class T>
T& Copy(Ref<T> original, Ref<SceneObject> parent = {});  // T: SceneObject or a component (its counterpart comes back)
template <std::derived_from<Object> T>
T& Copy(T& original, Ref<SceneObject> parent = {});
void Destroy(Ref<Object> x);  // scene object, component, asset (a later load makes a new one); none: nothing
void DestroyNow(Ref<Object> x);
void KeepAcrossScenes(SceneObject& object);  // a top-level one moves to the scene "Kept"; a child: nothing

}  // namespace Engine
