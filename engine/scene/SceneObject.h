#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Engine {

struct Component;
struct Scene;
struct SceneObject;

// Where an object stands below its parent. A rectangle of the interface brings its own.
struct Placement {
  virtual ~Placement() = default;
  virtual Vector3 LocalPosition() const = 0;
  virtual void SetLocalPosition(Vector3 position) = 0;
};

// A node of a scene: a name, a place, components and children. Also the root of an object template: then it is in no
// scene and gets no handlers.
struct SceneObject final : Object {
  // Active, layer 0, in the active scene. Below a parent that is being destroyed it ends with that one.
  static SceneObject& Create(std::string name, Ref<SceneObject> parent = {});
  SceneObject();  // only for whoever owns the result: loaders, tests of templates
  ~SceneObject() override;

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
  std::vector<Component*> Components() const;
  // For walks over thousands of objects that change nothing: no copy is made.
  template <class F>
  void ReadChildren(F visit) const {
    for (const auto& child : _children) {
      if (child->GetLife()->IsAlive()) visit(*child);
    }
  }
  template <class F>
  void ReadComponents(F visit) const;

  Vector3 Position() const, LocalPosition() const, LocalScale() const, Angles() const, LocalAngles() const,
      Forward() const;
  Quaternion Rotation() const, LocalRotation() const;
  void SetPosition(Vector3 p), SetLocalPosition(Vector3 p), SetLocalScale(Vector3 s), SetAngles(Vector3 a),
      SetLocalAngles(Vector3 a), SetForward(Vector3 f);
  void SetRotation(Quaternion r), SetLocalRotation(Quaternion r);
  Vector3 ToWorld(Vector3 localPoint) const;
  Vector3 ToLocal(Vector3 worldPoint) const;
  Matrix4 LocalToWorld() const;
  void SetPlacement(Placement* placement);  // from now on it answers for the local position; null: none

  // On every component that has the operation; nobody: false and an error line.
  bool Call(std::string_view operation, Any argument = {});

 private:
  friend struct World;
  void Attach(Owned<Component> component);

  bool _isActive = true;
  bool _isDestroyed = false;  // itself, not only something above it
  enum class Activation : uint8_t { None, UnderWay, AskedAgain } _activation = Activation::None;
  SceneObject* _parent = nullptr;
  Scene* _scene = nullptr;  // of a top-level object; none: a template
  std::vector<Owned<SceneObject>> _children;
  std::vector<Owned<Component>> _components;
  Vector3 _position, _scale{1, 1, 1};
  Quaternion _rotation;
  Placement* _placement = nullptr;
};

// Copies a tree, of a template or live: names, tags, layers, what is switched off, local places and described fields.
// References inside the tree point into the copy, others stay. The copy is the last child of `parent`.
// T: SceneObject or a component (its counterpart comes back).
template <class T>
T& Copy(Ref<T> original, Ref<SceneObject> parent = {});
template <std::derived_from<Object> T>
T& Copy(T& original, Ref<SceneObject> parent = {});

// From the call on every Ref to it and all below tests false and no frame reaches them; calls through `this` still work
// until the end of the frame, when handlers run and the memory goes. Scene object, component, asset; none: nothing.
void Destroy(Ref<Object> x);
void DestroyNow(Ref<Object> x);              // the handlers run inside the call
void KeepAcrossScenes(SceneObject& object);  // a top-level one moves to the scene "Kept"; a child: nothing

}  // namespace Engine

#include "engine/scene/Component.h"
