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

// An object's position relative to its parent. UiRect replaces it by its own.
struct Placement {
  virtual ~Placement() = default;
  virtual Vector3 LocalPosition() const = 0;
  virtual void SetLocalPosition(Vector3 position) = 0;
};

// A node of a scene with a name, a position, components and children. It may also be the root of an object template,
// which belongs to no scene and gets no handler calls.
struct SceneObject final : Object {
  // Creates an active object on layer 0, below `parent` or, without one, as a top-level object of the active scene. If
  // the parent is being destroyed, the object ends with it.
  static SceneObject& Create(std::string name, Ref<SceneObject> parent = {});
  SceneObject();  // for callers that own the result, such as loaders and tests of templates
  ~SceneObject() override;

  std::string Name, Tag;
  int32_t Layer = 0;             // this object only; any number
  bool IsActive() const;         // the object's own flag
  bool IsActiveInScene() const;  // true if all its parents are active, too
  // Calls the handlers of everything below before it returns; false also ends their routines.
  void SetActive(bool isActive);
  bool IsTemplate() const;
  Ref<Scene> GetScene() const;

  Ref<SceneObject> Parent() const;
  // The object becomes the last child of `parent`, or a top-level object if that is empty. Changes nothing if it
  // already has this parent.
  void SetParent(Ref<SceneObject> parent, bool keepWorldPlace = true);
  std::vector<SceneObject*> Children() const;                 // a copy, since the tree may change during a loop
  Ref<SceneObject> Child(std::string_view nameOrPath) const;  // a direct child's name, or a path "A/B"
  SceneObject& Root();
  bool IsBelow(const SceneObject& other) const;  // also true for the object itself
  int32_t SiblingIndex() const;
  void SetSiblingIndex(int32_t index);  // limited to the valid range

  template <class T>
  T& Add();  // any class derived from Component
  Component& Add(const Type& type);
  // Returns the existing component or adds one; components use it in HandleCreation for others that they need.
  template <class T>
  T& Require();
  template <class T>
  Ref<T> Find() const;  // the first one added; T is a class, a base class or an interface
  Ref<Component> Find(const Type& type) const;
  template <class T>
  std::vector<T*> FindAll() const;
  template <class T>
  Ref<T> FindBelow(bool inactiveToo = false) const;  // always includes the object itself, then depth-first
  template <class T>
  std::vector<T*> FindAllBelow(bool inactiveToo = false) const;
  template <class T>
  Ref<T> FindAbove(bool inactiveToo = true) const;  // the object itself, then its parents
  template <class T>
  std::vector<T*> FindAllAbove(bool inactiveToo = true) const;
  std::vector<Component*> Components() const;
  // For loops over thousands of objects that change nothing, since no copy is made.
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
  void SetPlacement(Placement* placement);  // from now on it provides the local position; null: the default

  // Calls `operation` on every component that has it. If there is none, it logs an error and returns false.
  bool Call(std::string_view operation, Any argument = {});

 private:
  friend struct World;
  void Attach(Owned<Component> component);

  bool _isActive = true;
  bool _isDestroyed = false;  // destroyed itself, not only as part of a parent
  enum class Activation : uint8_t { None, UnderWay, Repeat } _activation = Activation::None;
  SceneObject* _parent = nullptr;
  Scene* _scene = nullptr;  // set only for top-level objects of a scene
  std::vector<Owned<SceneObject>> _children;
  std::vector<Owned<Component>> _components;
  Vector3 _position, _scale{1, 1, 1};
  Quaternion _rotation;
  Placement* _placement = nullptr;
};

// Copies an object tree, a template or a live one, with all described fields. References inside the tree point into the
// copy, others are kept. The copy becomes the last child of `parent`, or a top-level object without one. T is
// SceneObject or a component; a component's copy is returned.
template <class T>
T& Copy(Ref<T> original, Ref<SceneObject> parent = {});
template <std::derived_from<Object> T>
T& Copy(T& original, Ref<SceneObject> parent = {});

// Destroys a scene object, a component or an asset; ignores an empty reference. Every Ref to it and to everything below
// it is empty at once, and no frame handlers run any more. Member functions can still run until the end of the frame,
// when the last handlers are called and the memory is freed.
void Destroy(Ref<Object> x);
void DestroyNow(Ref<Object> x);              // calls the last handlers before it returns
void KeepAcrossScenes(SceneObject& object);  // moves a top-level object to the scene "Kept"; ignores a child

}  // namespace Engine

#include "engine/scene/Component.h"
