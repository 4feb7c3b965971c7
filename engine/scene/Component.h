#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

// Base class of everything that gives a scene object its behaviour. The frame loop calls its handlers.
struct Component : Object {
  ~Component() override;
  SceneObject& Owner() const { return *_owner; }
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool isEnabled);  // calls the handlers before it returns; routines continue
  bool IsActiveAndEnabled() const;
  // The routine ends when the object is deactivated or the component destroyed. On an inactive object it logs an error
  // and returns an empty handle.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(const RoutineHandle& handle);  // ignores an ended or empty one
  void StopAllRoutines();
  void CallLater(float scaledSeconds, Callback<void()> call, float repeatEvery = 0);  // also runs while inactive
  void CancelCalls();

  virtual void HandleCreation() {}
  virtual void HandleEnable() {}
  virtual void HandleSceneStart() {}
  virtual void HandleFrame() {}
  virtual void HandleLateFrame() {}
  virtual void HandleDisable() {}
  virtual void HandleDestruction() {}  // the component's fields are still valid
  virtual void HandleFocus(bool) {}
  virtual void HandlePause(bool) {}
  virtual void HandleQuit() {}

 protected:
  // For the engine's own components. Called once, when the component gets its owner, also on templates and inactive
  // objects.
  virtual void Attached() {}

 private:
  friend struct World;
  friend struct SceneObject;
  SceneObject* _owner = nullptr;
  bool _isEnabled = true;
  bool _isDestroyed = false;
  enum class Creation : uint8_t { None, UnderWay, Done } _creation = Creation::None;  // HandleCreation
  bool _isLive = false;     // between HandleEnable and HandleDisable
  bool _isStarted = false;  // HandleSceneStart has been called
  int32_t _place = -1;      // index in the list of components that get frames; -1: not in it
  std::vector<RoutineHandle> _routines;
  DESCRIBED(Component)
};

template <class F>
void SceneObject::ReadComponents(F visit) const {
  for (const auto& component : _components) {
    if (component->GetLife()->IsAlive()) visit(*component);
  }
}

template <class T>
T& SceneObject::Add() {
  Owned<T> component(new T());
  T& added = *component;
  Attach(std::move(component));
  return added;
}

template <class T>
T& SceneObject::Require() {
  if (Ref<T> known = Find<T>()) return *known;
  return Add<T>();
}

template <class T>
Ref<T> SceneObject::Find() const {
  for (const auto& component : _components) {
    if (!component->GetLife()->IsAlive()) continue;
    if (T* found = dynamic_cast<T*>(component.get())) return found;
  }
  return {};
}

template <class T>
std::vector<T*> SceneObject::FindAll() const {
  std::vector<T*> all;
  for (const auto& component : _components) {
    if (!component->GetLife()->IsAlive()) continue;
    if (T* found = dynamic_cast<T*>(component.get())) all.push_back(found);
  }
  return all;
}

template <class T>
Ref<T> SceneObject::FindBelow(bool inactiveToo) const {
  if (Ref<T> found = Find<T>()) return found;
  for (const auto& child : _children) {
    if (!child->GetLife()->IsAlive() || (!inactiveToo && !child->_isActive)) continue;
    if (Ref<T> found = child->FindBelow<T>(inactiveToo)) return found;
  }
  return {};
}

template <class T>
std::vector<T*> SceneObject::FindAllBelow(bool inactiveToo) const {
  std::vector<T*> all = FindAll<T>();
  for (const auto& child : _children) {
    if (!child->GetLife()->IsAlive() || (!inactiveToo && !child->_isActive)) continue;
    auto below = child->FindAllBelow<T>(inactiveToo);
    all.insert(all.end(), below.begin(), below.end());
  }
  return all;
}

template <class T>
Ref<T> SceneObject::FindAbove(bool inactiveToo) const {
  for (const SceneObject* object = this; object; object = object->_parent) {
    if (!inactiveToo && object != this && !object->IsActiveInScene()) continue;
    if (Ref<T> found = object->Find<T>()) return found;
  }
  return {};
}

template <class T>
std::vector<T*> SceneObject::FindAllAbove(bool inactiveToo) const {
  std::vector<T*> all;
  for (const SceneObject* object = this; object; object = object->_parent) {
    if (!inactiveToo && object != this && !object->IsActiveInScene()) continue;
    auto here = object->FindAll<T>();
    all.insert(all.end(), here.begin(), here.end());
  }
  return all;
}

Object& CopyTree(Object& original, Ref<SceneObject> parent);

template <class T>
T& Copy(Ref<T> original, Ref<SceneObject> parent) {
  return dynamic_cast<T&>(CopyTree(*ObjectBehind(&*original), std::move(parent)));
}
template <std::derived_from<Object> T>
T& Copy(T& original, Ref<SceneObject> parent) {
  return dynamic_cast<T&>(CopyTree(original, std::move(parent)));
}

}  // namespace Engine
