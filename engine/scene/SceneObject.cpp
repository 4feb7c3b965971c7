#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

namespace Engine {

SceneObject::SceneObject() = default;
SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Create(std::string name, Ref<SceneObject> parent) {
  Owned<SceneObject> object = MakeOwned<SceneObject>();
  object->Name = std::move(name);
  return World::AddTree(std::move(object), std::move(parent));
}

// ---- Active and inactive

bool SceneObject::IsActive() const { return _isActive; }

bool SceneObject::IsActiveInScene() const {
  if (!GetLife()->IsAlive()) return false;
  const SceneObject* object = this;
  for (; object->_parent; object = object->_parent) {
    if (!object->_isActive) return false;
  }
  return object->_isActive && object->_scene;
}

void SceneObject::SetActive(bool isActive) {
  if (_isActive == isActive) return;
  _isActive = isActive;
  if (!isActive) {
    World::Deactivate(*this);
  } else if (IsActiveInScene()) {
    World::Activate(*this);
  }
}

bool SceneObject::IsTemplate() const { return !const_cast<SceneObject*>(this)->Root()._scene; }
Ref<Scene> SceneObject::GetScene() const { return const_cast<SceneObject*>(this)->Root()._scene; }

// ---- The tree

Ref<SceneObject> SceneObject::Parent() const { return _parent; }

void SceneObject::SetParent(Ref<SceneObject> parent, bool keepWorldPlace) {
  SceneObject* target = World::ExistingParent(parent);
  if (target == _parent) return;
  if (target && target->IsBelow(*this)) throw InvalidOperationError(Name + " can't become its own child.", Name);
  Scene* scene = Root()._scene;
  if (!target && !scene)
    throw InvalidOperationError(Name + " is part of a template and can't be a top-level object.", Name);
  Vector3 position = Position();
  Quaternion rotation = Rotation();
  Owned<SceneObject> self = World::Detach(*this);
  if (target) {
    _parent = target;
    target->_children.push_back(std::move(self));
  } else {
    _scene = scene;
    scene->_roots.push_back(std::move(self));
  }
  if (keepWorldPlace) {
    SetPosition(position);
    SetRotation(rotation);
  }
  World::HandleMove(*this);
}

std::vector<SceneObject*> SceneObject::Children() const {
  std::vector<SceneObject*> children;
  children.reserve(_children.size());
  for (const auto& child : _children) {
    if (child->GetLife()->IsAlive()) children.push_back(child.get());
  }
  return children;
}

Ref<SceneObject> SceneObject::Child(std::string_view nameOrPath) const {
  const SceneObject* at = this;
  while (true) {
    size_t end = std::min(nameOrPath.find('/'), nameOrPath.size());
    std::string_view name = nameOrPath.substr(0, end);
    auto found = std::ranges::find_if(
        at->_children, [&](const auto& child) { return child->Name == name && child->GetLife()->IsAlive(); });
    if (found == at->_children.end()) return {};
    if (end == nameOrPath.size()) return found->get();
    at = found->get();
    nameOrPath.remove_prefix(end + 1);
  }
}

SceneObject& SceneObject::Root() {
  SceneObject* object = this;
  while (object->_parent) object = object->_parent;
  return *object;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
  const SceneObject* object = this;
  while (object && object != &other) object = object->_parent;
  return object != nullptr;
}

int32_t SceneObject::SiblingIndex() const {
  int32_t index = 0;
  for (const auto& sibling : World::Siblings(*this)) {
    if (sibling.get() == this) break;
    index += sibling->GetLife()->IsAlive();
  }
  return index;
}

void SceneObject::SetSiblingIndex(int32_t index) {
  auto& siblings = World::Siblings(*this);
  auto self = std::ranges::find_if(siblings, [this](const auto& sibling) { return sibling.get() == this; });
  if (self == siblings.end()) return;
  Owned<SceneObject> moved = std::move(*self);
  siblings.erase(self);
  auto place = siblings.begin();  // objects that are being destroyed aren't counted
  for (int32_t before = std::max(index, 0); place != siblings.end(); ++place) {
    if ((*place)->GetLife()->IsAlive() && before-- == 0) break;
  }
  siblings.insert(place, std::move(moved));
}

// ---- Components

void SceneObject::Attach(Owned<Component> component) {
  Component& added = World::AddComponent(*this, std::move(component));
  if (IsActiveInScene()) World::Enable(added);
}

Component& SceneObject::Add(const Type& type) {
  std::unique_ptr<Object> made = type.Make();
  auto* component = dynamic_cast<Component*>(made.get());
  if (!component) throw InvalidCastError(type.FullName() + " isn't a component.", type.FullName());
  made.release();
  Attach(Owned<Component>(component));
  return *component;
}

Ref<Component> SceneObject::Find(const Type& type) const {
  for (const auto& component : _components) {
    if (component->GetLife()->IsAlive() && component->GetType().IsA(type)) return component.get();
  }
  return {};
}

std::vector<Component*> SceneObject::Components() const { return FindAll<Component>(); }

bool SceneObject::Call(std::string_view operation, Any argument) {
  bool isKnown = false;
  for (Component* component : Components()) {
    const NamedOperation* found = component->GetType().FindOperation(operation);
    if (!found || !component->GetLife()->IsAlive()) continue;
    isKnown = true;
    FrameClock::Guard(Name + "." + std::string(operation) + " failed",
                      [&] { found->Call(*component, std::span(&argument, found->Parameters.empty() ? 0 : 1)); });
  }
  if (!isKnown) Log::Error("Nothing on " + Name + " has the operation " + std::string(operation) + ".", this);
  return isKnown;
}

// ---- Position

static Vector3 Scaled(Vector3 a, Vector3 b) { return {a.X * b.X, a.Y * b.Y, a.Z * b.Z}; }
static Vector3 Divided(Vector3 a, Vector3 b) {
  return {b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z};
}
static Quaternion Inverse(Quaternion q) { return {-q.X, -q.Y, -q.Z, q.W}; }

Vector3 SceneObject::LocalPosition() const { return _placement ? _placement->LocalPosition() : _position; }
Vector3 SceneObject::LocalScale() const { return _scale; }
Quaternion SceneObject::LocalRotation() const { return _rotation; }
Vector3 SceneObject::LocalAngles() const { return _rotation.Angles(); }
Vector3 SceneObject::Position() const { return _parent ? _parent->ToWorld(LocalPosition()) : LocalPosition(); }
Quaternion SceneObject::Rotation() const { return _parent ? _parent->Rotation() * _rotation : _rotation; }
Vector3 SceneObject::Angles() const { return Rotation().Angles(); }
Vector3 SceneObject::Forward() const { return Rotation() * Vector3{0, 0, 1}; }

void SceneObject::SetLocalPosition(Vector3 p) {
  if (_placement) {
    _placement->SetLocalPosition(p);
  } else {
    _position = p;
  }
}
void SceneObject::SetLocalScale(Vector3 s) { _scale = s; }
void SceneObject::SetLocalRotation(Quaternion r) { _rotation = r; }
void SceneObject::SetLocalAngles(Vector3 a) { _rotation = Quaternion::FromAngles(a); }
void SceneObject::SetPosition(Vector3 p) { SetLocalPosition(_parent ? _parent->ToLocal(p) : p); }
void SceneObject::SetRotation(Quaternion r) { _rotation = _parent ? Inverse(_parent->Rotation()) * r : r; }
void SceneObject::SetAngles(Vector3 a) { SetRotation(Quaternion::FromAngles(a)); }
void SceneObject::SetForward(Vector3 f) { SetRotation(Quaternion::FromDirection(f)); }

Vector3 SceneObject::ToWorld(Vector3 localPoint) const {
  Vector3 point = localPoint;
  for (const SceneObject* object = this; object; object = object->_parent) {
    point = object->LocalPosition() + object->_rotation * Scaled(point, object->_scale);
  }
  return point;
}

Vector3 SceneObject::ToLocal(Vector3 worldPoint) const {
  Vector3 point = _parent ? _parent->ToLocal(worldPoint) : worldPoint;
  return Divided(Inverse(_rotation) * (point - LocalPosition()), _scale);
}

Matrix4 SceneObject::LocalToWorld() const {
  Matrix4 matrix{};
  Vector3 origin = ToWorld({});
  Vector3 columns[] = {ToWorld({1, 0, 0}) - origin, ToWorld({0, 1, 0}) - origin, ToWorld({0, 0, 1}) - origin, origin};
  for (int column = 0; column < 4; ++column) {
    matrix.M[column * 4] = columns[column].X;
    matrix.M[column * 4 + 1] = columns[column].Y;
    matrix.M[column * 4 + 2] = columns[column].Z;
  }
  matrix.M[15] = 1;
  return matrix;
}

void SceneObject::SetPlacement(Placement* placement) {
  if (placement == _placement) return;
  Vector3 position = LocalPosition();
  _placement = placement;
  _position = position;
}

// ---- Copies

namespace {
// Maps each original to its copy.
struct TreeCopies : CopyMap {
  std::unordered_map<Object*, Object*> Known;
  Object* Counterpart(Object* original) const override {
    auto found = Known.find(original);
    return found == Known.end() ? nullptr : found->second;
  }
};
}  // namespace

struct TreeCopier {
  TreeCopies Copies;
  std::vector<std::pair<Component*, Component*>> Components;

  Owned<SceneObject> Structure(SceneObject& original) {
    Owned<SceneObject> copy = MakeOwned<SceneObject>();
    copy->Name = original.Name;
    copy->Tag = original.Tag;
    copy->Layer = original.Layer;
    copy->SetLocalRotation(original.LocalRotation());
    copy->SetLocalScale(original.LocalScale());
    if (!original.IsActive()) copy->SetActive(false);
    Copies.Known.emplace(&original, copy.get());
    for (Component* component : original.Components()) {
      const Type& type = component->GetType();
      if (type.Kind() != typeid(*component)) {
        Log::Error(TypeName(typeid(*component)) + " has no DESCRIBE line of its own and can't be copied.", &original);
        continue;
      }
      // If another component has already added this one as its companion, that one is used.
      Component* counterpart = nullptr;
      for (Component* present : copy->Components()) {
        if (present->GetType().Kind() == type.Kind() && !IsPaired(present)) counterpart = present;
      }
      if (!counterpart) {
        counterpart = &World::AddComponent(*copy, Owned<Component>(static_cast<Component*>(type.Make().release())));
      }
      if (!component->IsEnabled()) counterpart->SetEnabled(false);
      Copies.Known.emplace(component, counterpart);
      Components.emplace_back(component, counterpart);
    }
    copy->SetLocalPosition(original.LocalPosition());
    for (SceneObject* child : original.Children()) World::AddTree(Structure(*child), *copy);
    return copy;
  }
  bool IsPaired(const Component* present) const {
    return std::ranges::any_of(Components, [&](const auto& pair) { return pair.second == present; });
  }
  void Fields() const {
    for (const auto& [original, copy] : Components) {
      for (const Field* field : original->GetType().Fields()) {
        field->Copy(static_cast<Object*>(original), static_cast<Object*>(copy), Copies);
      }
      copy->GetType().CallHandleLoaded(static_cast<Object*>(copy));
    }
  }
};

Owned<SceneObject> World::CopyOf(SceneObject& original) {
  TreeCopier copier;
  Owned<SceneObject> copy = copier.Structure(original);
  copier.Fields();
  return copy;
}

Object& CopyTree(Object& original, Ref<SceneObject> parent) {
  auto* component = dynamic_cast<Component*>(&original);
  auto* object = component ? &component->Owner() : dynamic_cast<SceneObject*>(&original);
  if (!object)
    throw ArgumentError("This function copies only scene objects and their components, not " +
                        TypeName(typeid(original)) + ".");
  TreeCopier copier;
  Owned<SceneObject> copy = copier.Structure(*object);
  copier.Fields();
  World::AddTree(std::move(copy), std::move(parent));
  Object* result = copier.Copies.Counterpart(&original);
  if (!result) throw InvalidOperationError(TypeName(typeid(original)) + " was not copied.");
  return *result;
}

}  // namespace Engine
