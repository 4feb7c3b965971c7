#pragma once

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/device/Device.h"
#include "engine/scene/Component.h"
#include "framework/Messaging/DebugMessenger.h"
#include "framework/Scenes/RandomUtils.h"

namespace Morvent {

// Attaches one tree of objects to another, such as a hat to a head. The target has slots, typed by TSlot and grouped by
// TLocation. The attachment has a root component at its top and a point for each type of slot that it fits.
//
// These are base classes. To use them, derive one component from each and list the fields below in its DESCRIBE line.

template <class TSlot, class TLocation>
class BaseAttachmentRoot;

template <class TSlot, class TLocation>
class BaseAttachmentSlot : public Engine::Component {
 public:
  TSlot SlotType{};
  TLocation Location{};

  virtual bool IsOccupied() const {
    using Root = BaseAttachmentRoot<TSlot, TLocation>;
    return std::ranges::any_of(Owner().Children(), [](Engine::SceneObject* child) {
      if (child->Find<Root>()) return true;
      return child->Name == Root::PivotName &&
             std::ranges::any_of(child->Children(), [](Engine::SceneObject* held) { return bool(held->Find<Root>()); });
    });
  }
};

template <class TSlot>
class BaseAttachmentPoint : public Engine::Component {
 public:
  TSlot SlotType{};
  std::vector<Engine::Ref<Engine::SceneObject>> AttachmentMeshes;  // activated when it is attached by this point
};

// Its object is active only while attached to a slot of one of these types.
template <class TSlot>
class BaseAttachmentEnableInSlots : public Engine::Component {
 public:
  std::vector<TSlot> EnableInSlotTypes;
};

template <class TSlot, class TLocation>
class BaseAttachmentRoot : public Engine::Component {
 public:
  using Slot = BaseAttachmentSlot<TSlot, TLocation>;
  using Point = BaseAttachmentPoint<TSlot>;
  static constexpr const char* PivotName = "pivot";

  TLocation TargetLocation{};
  Engine::Ref<Engine::SceneObject> TargetRoot;
  bool AttachOnStart = false;
  bool DoAttachNow = false, DoUnattachNow = false;  // served in the next frame, one at a time

  // The slot of the last attachment, even after it was detached.
  Engine::Ref<Slot> CurrentSlot() const { return _currentSlot; }
  Engine::Ref<Point> CurrentAttachmentPoint() const { return _currentAttachmentPoint; }
  Engine::Ref<Engine::SceneObject> CurrentAttachmentPivot() const {
    return _currentAttachmentPoint ? &_currentAttachmentPoint->Owner() : nullptr;
  }

  bool Attach() { return Attach(TargetRoot, false); }
  // Attaches to a random free slot at the requested location. If there is none, nothing changes; `allowFailure`
  // suppresses the log message.
  bool Attach(Engine::Ref<Engine::SceneObject> root, bool allowFailure);
  void Attach(Slot& targetSlot, Point& attachmentPoint);
  void Detach();

  void UpdatePoints();
  void UpdateTarget();
  virtual void OnAttachmentAttached() {}

  void HandleEnable() override { UpdatePoints(); }
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  Engine::Routine AttachOnStartRoutine();
  void EnableForSlot(const TSlot& type);

  Engine::Ref<Slot> _currentSlot;
  Engine::Ref<Point> _currentAttachmentPoint;
  std::unordered_map<TSlot, Engine::Ref<Point>> _attachmentPoints;
  Engine::Ref<Engine::SceneObject> _cachedTarget, _cachedPivot;
  std::unordered_map<TLocation, std::vector<Engine::Ref<Slot>>> _targetSlots;
};

template <class TSlot, class TLocation>
void BaseAttachmentRoot<TSlot, TLocation>::UpdatePoints() {
  _attachmentPoints.clear();
  for (Point* point : Owner().template FindAllBelow<Point>(true)) _attachmentPoints[point->SlotType] = point;
}

template <class TSlot, class TLocation>
void BaseAttachmentRoot<TSlot, TLocation>::UpdateTarget() {
  if (!TargetRoot) return;
  _targetSlots.clear();
  for (Slot* slot : TargetRoot->template FindAllBelow<Slot>(true)) _targetSlots[slot->Location].push_back(slot);
  _cachedTarget = TargetRoot;
}

template <class TSlot, class TLocation>
bool BaseAttachmentRoot<TSlot, TLocation>::Attach(Engine::Ref<Engine::SceneObject> root, bool allowFailure) {
  TargetRoot = root;
  UpdateTarget();
  UpdatePoints();
  const std::string target = TargetRoot ? TargetRoot->Name : "";
  auto slots = _targetSlots.find(TargetLocation);
  if (slots == _targetSlots.end()) {
    if (!allowFailure) {
      DebugMessenger::LogErrorFormat(this, "[AttachmentRoot] Slot {0} not found in target: {1}", TargetLocation,
                                     target);
    }
    return false;
  }
  std::vector<Engine::Ref<Slot>> candidates;
  for (const auto& slot : slots->second) {
    // The slot that it already occupies is allowed.
    if (slot && (!slot->IsOccupied() || Owner().IsBelow(slot->Owner()))) candidates.push_back(slot);
  }
  Engine::Ref<Slot> slot = RandomUtils::GetRandomItem(candidates);
  if (!slot) {
    if (!allowFailure) {
      DebugMessenger::LogErrorFormat(this, "No active slots of type {0} available in target: {1}", TargetLocation,
                                     target);
    }
    return false;
  }
  auto point = _attachmentPoints.find(slot->SlotType);
  if (point == _attachmentPoints.end()) {
    DebugMessenger::LogErrorFormat(this, "Attachment point not found in attachment for slot type: {0}", slot->SlotType);
    return false;
  }
  Attach(*slot, *point->second);
  return true;
}

template <class TSlot, class TLocation>
void BaseAttachmentRoot<TSlot, TLocation>::Attach(Slot& targetSlot, Point& attachmentPoint) {
  auto& pivot = Engine::SceneObject::Create(PivotName, targetSlot.Owner());
  Engine::SceneObject& self = Owner();
  self.SetParent(pivot, false);
  self.SetLocalRotation({});
  self.SetLocalScale({1, 1, 1});
  Engine::Destroy(std::exchange(_cachedPivot, pivot));
  self.SetPosition(targetSlot.Owner().Position() + self.Position() - attachmentPoint.Owner().Position());

  _currentSlot = targetSlot;
  _currentAttachmentPoint = attachmentPoint;
  for (const auto& mesh : attachmentPoint.AttachmentMeshes) {
    if (mesh) mesh->SetActive(true);
  }
  EnableForSlot(targetSlot.SlotType);
  OnAttachmentAttached();
}

template <class TSlot, class TLocation>
void BaseAttachmentRoot<TSlot, TLocation>::EnableForSlot(const TSlot& type) {
  for (auto* part : Owner().template FindAllBelow<BaseAttachmentEnableInSlots<TSlot>>(true)) {
    part->Owner().SetActive(std::ranges::find(part->EnableInSlotTypes, type) != part->EnableInSlotTypes.end());
  }
}

template <class TSlot, class TLocation>
void BaseAttachmentRoot<TSlot, TLocation>::Detach() {
  Engine::Ref<Engine::SceneObject> parent = Owner().Parent();
  if (!parent) return;
  Owner().SetParent(nullptr, false);
  if (parent->Name != PivotName) return;  // the parent was created by the author, not by Attach
  if (Engine::Device().IsPlaying) {
    Engine::Destroy(parent);
  } else {
    Engine::DestroyNow(parent);
  }
}

template <class TSlot, class TLocation>
void BaseAttachmentRoot<TSlot, TLocation>::HandleSceneStart() {
  if (AttachOnStart && Engine::Device().IsPlaying) StartRoutine(AttachOnStartRoutine());
}

template <class TSlot, class TLocation>
Engine::Routine BaseAttachmentRoot<TSlot, TLocation>::AttachOnStartRoutine() {
  co_await Engine::NextFrame();
  DoAttachNow = true;
}

template <class TSlot, class TLocation>
void BaseAttachmentRoot<TSlot, TLocation>::HandleFrame() {
  if (!_cachedTarget || TargetRoot != _cachedTarget) UpdateTarget();
  if (std::exchange(DoAttachNow, false)) {
    Attach();
  } else if (std::exchange(DoUnattachNow, false)) {
    Detach();
  }
}

}  // namespace Morvent
