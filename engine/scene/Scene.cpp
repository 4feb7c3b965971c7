#include "engine/scene/Scene.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Log.h"

namespace Engine {

DESCRIBE(Scene, Object);

namespace {
struct LaterCall {
  Ref<Component> Owner;
  double Time;
  float RepeatEvery;
  Callback<void()> Call;
};

struct WorldState {
  std::vector<Owned<Scene>> Scenes;
  Scene* Kept = nullptr;
  Ref<Scene> Active;
  std::vector<Component*> Frames;  // components whose frame handlers run; null where one was removed
  size_t Gaps = 0;
  std::vector<Ref<Component>> Starting;  // their HandleSceneStart comes first, then their frame handlers
  std::vector<LaterCall> Calls;
  std::vector<Ref<Object>> Dying;   // every Ref to them is already empty, but their last handlers still have to run
  std::vector<Owned<Object>> Dead;  // freed at the frame's end, as their code may still be running
};
WorldState _world;
}  // namespace

std::vector<SceneObject*> Scene::Roots() const {
  std::vector<SceneObject*> roots;
  for (const auto& root : _roots) {
    if (root->GetLife()->IsAlive()) roots.push_back(root.get());
  }
  return roots;
}

// ---- Scenes

void World::Start() {
  Scene& first = Add("");
  SetLoaded(first);
  SetActive(&first);
}

void World::End() {
  while (!_world.Scenes.empty()) {
    for (size_t i = 0; i < _world.Scenes.size(); ++i) Remove(*_world.Scenes[i]);
    DestroyPending();
  }
  _world = {};
}

std::vector<Scene*> World::Scenes() {
  std::vector<Scene*> scenes;
  for (const auto& scene : _world.Scenes) {
    if (scene->GetLife()->IsAlive()) scenes.push_back(scene.get());
  }
  return scenes;
}

Scene& World::Add(const std::string& name) {
  _world.Scenes.push_back(MakeOwned<Scene>());
  _world.Scenes.back()->Name = name;
  return *_world.Scenes.back();
}

void World::SetLoaded(Scene& scene) { scene._isLoaded = true; }

void World::Remove(Scene& scene) {
  if (!scene.GetLife()->IsAlive()) return;
  if (&scene == _world.Kept) _world.Kept = nullptr;
  scene._isLoaded = false;
  for (SceneObject* root : scene.Roots()) Destroy(root);
  Destroy(Ref<Object>(&scene));
}

Ref<Scene> World::Active() {
  if (!_world.Active) {
    for (Scene* scene : Scenes()) {
      if (scene->IsLoaded() && scene != _world.Kept) _world.Active = scene;
    }
  }
  return _world.Active;
}
void World::SetActive(Ref<Scene> scene) { _world.Active = scene; }

Scene& World::Kept() {
  if (!_world.Kept) {
    _world.Kept = &Add("Kept");
    SetLoaded(*_world.Kept);
  }
  return *_world.Kept;
}

bool World::IsKept(const Scene& scene) { return &scene == _world.Kept; }

void KeepAcrossScenes(SceneObject& object) { World::Keep(object); }

void World::Keep(SceneObject& object) {
  if (object._parent || !object._scene || object._scene == _world.Kept) return;
  Scene& kept = Kept();
  Owned<SceneObject> self = Detach(object);
  object._scene = &kept;
  kept._roots.push_back(std::move(self));
  HandleMove(object);
}

std::vector<Owned<SceneObject>>& World::Siblings(const SceneObject& object) {
  if (object._parent) return object._parent->_children;
  if (object._scene) return object._scene->_roots;
  static std::vector<Owned<SceneObject>> none;  // a template's root has no siblings
  return none;
}

Owned<SceneObject> World::Detach(SceneObject& object) {
  auto& siblings = Siblings(object);
  auto self = std::ranges::find_if(siblings, [&](const auto& sibling) { return sibling.get() == &object; });
  if (self == siblings.end())
    throw InvalidOperationError(object.Name + " is the root of a template and can't move.", object.Name);
  Owned<SceneObject> taken = std::move(*self);
  siblings.erase(self);
  object._parent = nullptr;
  object._scene = nullptr;
  return taken;
}

// ---- Activation

// Returns the parent, also while it is being destroyed: an object added to it then ends with it. Null if it no longer
// exists.
SceneObject* World::ExistingParent(const Ref<SceneObject>& parent) {
  return parent.WasSet() && !parent.GetLife()->IsGone() ? &*parent : nullptr;
}

SceneObject& World::AddTree(Owned<SceneObject> root, Ref<SceneObject> parent) {
  SceneObject* above = ExistingParent(parent);
  if (!above) {
    Ref<Scene> scene = Active();
    if (!scene) throw InvalidOperationError("No scene is loaded for " + root->Name + ".", root->Name);
    return AddTree(std::move(root), *scene);
  }
  SceneObject& object = *root;
  object._parent = above;
  above->_children.push_back(std::move(root));
  if (!above->GetLife()->IsAlive()) SetDestroyed(object, true);
  ActivateIfNeeded(object);
  return object;
}

SceneObject& World::AddTree(Owned<SceneObject> root, Scene& scene, bool shouldActivate) {
  SceneObject& object = *root;
  object._scene = &scene;
  scene._roots.push_back(std::move(root));
  if (shouldActivate) ActivateIfNeeded(object);
  return object;
}

void World::ActivateIfNeeded(SceneObject& object) {
  if (object.IsActiveInScene()) Activate(object);
}

Component& World::AddComponent(SceneObject& object, Owned<Component> component) {
  Component& added = *component;
  added._owner = &object;
  object._components.push_back(std::move(component));
  added.Attached();
  return added;
}

// Called after an object has moved. Unless it has been destroyed itself, it is alive exactly if its new parent or scene
// is. An activation in progress at the old place no longer reaches it, so the whole object is activated here.
void World::HandleMove(SceneObject& object) {
  const Object* above = object._parent;
  if (!above) above = object._scene;
  const bool isAlive = !object._isDestroyed && above->GetLife()->IsAlive();
  if (isAlive != object.GetLife()->IsAlive()) SetDestroyed(object, !isAlive);
  ActivateIfNeeded(object);
  if (isAlive && !object.IsActiveInScene()) Deactivate(object);
}

// Enables the components of an object, then its children. A handler may deactivate, move or destroy later ones. If it
// moves or activates its own object, this pass ends first and then starts again.
void World::Activate(SceneObject& object) {
  using enum SceneObject::Activation;
  if (object._activation != None) {
    object._activation = Repeat;
    return;
  }
  do {
    object._activation = UnderWay;
    for (size_t i = 0; i < object._components.size() && object.IsActiveInScene(); ++i) Enable(*object._components[i]);
    for (SceneObject* child : object.Children()) {
      if (!object.IsActiveInScene()) break;
      if (child->_parent == &object && child->_isActive && child->GetLife()->IsAlive()) Activate(*child);
    }
  } while (object._activation == Repeat);
  object._activation = None;
}

void World::Deactivate(SceneObject& object) {
  for (size_t i = 0; i < object._components.size(); ++i) {
    Component& component = *object._components[i];
    Disable(component);
    component.StopAllRoutines();
  }
  for (size_t i = 0; i < object._children.size(); ++i) Deactivate(*object._children[i]);
}

static std::string DescribeFailure(const Component& component, const char* handler) {
  return TypeName(typeid(component)) + "." + handler + " failed";
}
static void Guard(Component& component, const char* name, void (Component::*handler)()) {
  FrameClock::Guard([&] { return DescribeFailure(component, name); }, [&] { (component.*handler)(); });
}

void World::Enable(Component& component) {
  using enum Component::Creation;
  if (component._creation == UnderWay) return;  // HandleCreation is running; Enable continues below when it returns
  if (component._creation == None && component.GetLife()->IsAlive()) {
    component._creation = UnderWay;
    Guard(component, "HandleCreation", &Component::HandleCreation);
    component._creation = Done;
  }
  if (component._isLive || !component.IsActiveAndEnabled()) return;
  component._isLive = true;
  if (component._isStarted) {
    Enlist(component, true);
  } else {
    _world.Starting.push_back(&component);
  }
  Guard(component, "HandleEnable", &Component::HandleEnable);
}

void World::Disable(Component& component) {
  if (!component._isLive) return;
  component._isLive = false;
  Enlist(component, false);
  Guard(component, "HandleDisable", &Component::HandleDisable);
}

void World::Enlist(Component& component, bool getsFrames) {
  if (getsFrames == (component._place >= 0)) return;
  if (getsFrames) {
    component._place = int32_t(_world.Frames.size());
    _world.Frames.push_back(&component);
  } else {
    _world.Frames[size_t(component._place)] = nullptr;
    component._place = -1;
    ++_world.Gaps;
  }
}

// ---- The frame

void World::StartComponents() {
  auto starting = std::move(_world.Starting);  // those added during the loop wait for the next frame
  _world.Starting.clear();
  for (const Ref<Component>& component : starting) {
    if (!component || !component->_isLive || component->_isStarted) continue;
    component->_isStarted = true;
    Enlist(*component, true);
    Guard(*component, "HandleSceneStart", &Component::HandleSceneStart);
  }
}

template <class F>
static void ForFrames(const char* name, F handler) {
  const size_t count = _world.Frames.size();
  Component* component = nullptr;
  size_t i = 0;
  while (i < count) {
    try {
      for (; i < count; ++i) {
        component = _world.Frames[i];
        if (component) handler(*component);
      }
    } catch (...) {
      FrameClock::LogFailure(DescribeFailure(*component, name));
      ++i;
    }
  }
}

void World::Frame() {
  ForFrames("HandleFrame", [](Component& component) { component.HandleFrame(); });
}
void World::LateFrame() {
  ForFrames("HandleLateFrame", [](Component& component) { component.HandleLateFrame(); });
}

void World::NotifyAll(const char* name, const std::function<void(Component&)>& handler) {
  std::vector<Ref<Component>> live;
  for (Scene* scene : Scenes()) {
    for (SceneObject* root : scene->Roots()) {
      for (Component* component : root->FindAllBelow<Component>()) {
        if (component->IsActiveAndEnabled()) live.push_back(component);
      }
    }
  }
  for (const Ref<Component>& known : live) {
    if (!known || !known->IsActiveAndEnabled()) continue;
    Component& component = *known;  // kept for the log, since the component may destroy itself before an error
    FrameClock::Guard([&] { return DescribeFailure(component, name); }, [&] { handler(component); });
  }
}

void Component::CallLater(float scaledSeconds, Callback<void()> call, float repeatEvery) {
  _world.Calls.push_back({this, Time::Now() + scaledSeconds, repeatEvery, std::move(call)});
}

void Component::CancelCalls() {
  for (LaterCall& later : _world.Calls) {
    if (later.Owner == Ref<Component>(this)) later.Owner = nullptr;
  }
}

void World::RunCalls() {
  constexpr double tolerance = 1e-6;
  const size_t count = _world.Calls.size();  // a call added by another call runs in the next frame at the earliest
  for (size_t i = 0; i < count; ++i) {
    if (!_world.Calls[i].Owner || _world.Calls[i].Time > Time::Now() + tolerance) continue;
    Callback<void()> call = _world.Calls[i].Call;
    if (_world.Calls[i].RepeatEvery > 0) {
      _world.Calls[i].Time += _world.Calls[i].RepeatEvery;
    } else {
      _world.Calls[i].Owner = nullptr;
    }
    FrameClock::Call(call);
  }
  std::erase_if(_world.Calls, [](const LaterCall& later) { return !later.Owner; });
}

// ---- Destruction

// Sets the state of the object and of everything below it that wasn't destroyed itself.
void World::SetDestroyed(SceneObject& object, bool isDestroyed) {
  auto mark = [isDestroyed](Object& marked) {
    marked.GetLife()->Now = isDestroyed ? Life::State::Destroyed : Life::State::Alive;
  };
  mark(object);
  for (const auto& component : object._components) {
    if (component->_isDestroyed) continue;
    mark(*component);
    if (component->_isLive && component->_isStarted) Enlist(*component, !isDestroyed);
  }
  for (const auto& child : object._children) {
    if (!child->_isDestroyed) SetDestroyed(*child, isDestroyed);
  }
}

void World::ReleaseLater(Owned<Object> object) {
  if (!object) return;
  object->GetLife()->Now = Life::State::Destroyed;
  _world.Dead.push_back(std::move(object));
}

void Destroy(Ref<Object> target) { World::MarkDestroyed(target); }

void DestroyNow(Ref<Object> target) {
  if (!target) return;
  Ref<SceneObject> object = target.As<SceneObject>();
  Ref<Component> component = target.As<Component>();
  World::MarkDestroyed(target);
  if (object.WasSet()) World::EndHandlers(*object);
  if (component.WasSet()) World::EndHandlers(*component);
}

void World::MarkDestroyed(const Ref<Object>& target) {
  if (!target) return;
  if (auto object = target.As<SceneObject>()) {
    SetDestroyed(*object, true);
    object->_isDestroyed = true;
  } else if (auto component = target.As<Component>()) {
    component->_isDestroyed = true;
    component->GetLife()->Now = Life::State::Destroyed;
    Enlist(*component, false);
  } else {
    target->GetLife()->Now = Life::State::Destroyed;  // a scene, or an asset, which its loader frees
  }
  _world.Dying.push_back(target);
}

void World::EndHandlers(SceneObject& object) {
  Deactivate(object);
  std::vector<SceneObject*> below{&object};
  for (size_t i = 0; i < below.size(); ++i) {
    SceneObject& at = *below[i];
    for (size_t c = 0; c < at._components.size(); ++c) EndHandlers(*at._components[c]);
    for (const auto& child : at._children) below.push_back(child.get());
  }
}

void World::EndHandlers(Component& component) {
  Disable(component);
  component.StopAllRoutines();
  if (component._creation != Component::Creation::Done) return;
  component._creation = Component::Creation::None;
  Guard(component, "HandleDestruction", &Component::HandleDestruction);
}

void World::DestroyPending() {
  // A handler may destroy further objects; they are handled in the same frame.
  while (!_world.Dying.empty()) {
    auto dying = std::move(_world.Dying);
    _world.Dying.clear();
    for (const Ref<Object>& reference : dying) {
      if (reference.GetLife()->IsGone()) continue;
      Object* target = reference.GetLife()->Self;
      if (auto* object = dynamic_cast<SceneObject*>(target)) {
        EndHandlers(*object);
        if (object->_parent || object->_scene) _world.Dead.push_back(Detach(*object));
      } else if (auto* component = dynamic_cast<Component*>(target)) {
        EndHandlers(*component);
        auto& components = component->_owner->_components;
        auto self = std::ranges::find_if(components, [&](const auto& owned) { return owned.get() == component; });
        _world.Dead.push_back(std::move(*self));
        components.erase(self);
      } else if (auto* scene = dynamic_cast<Scene*>(target)) {
        for (size_t i = 0; i < scene->_roots.size(); ++i) EndHandlers(*scene->_roots[i]);  // including late additions
        auto self = std::ranges::find_if(_world.Scenes, [&](const auto& owned) { return owned.get() == scene; });
        _world.Dead.push_back(std::move(*self));
        _world.Scenes.erase(self);
      }
    }
  }
  auto dead = std::move(_world.Dead);
  _world.Dead.clear();
  for (const Owned<Object>& object : dead) object->EndLife();
  dead.clear();
  if (_world.Gaps <= _world.Frames.size() / 2) return;
  std::erase(_world.Frames, nullptr);
  for (size_t i = 0; i < _world.Frames.size(); ++i) _world.Frames[i]->_place = int32_t(i);
  _world.Gaps = 0;
}

}  // namespace Engine
