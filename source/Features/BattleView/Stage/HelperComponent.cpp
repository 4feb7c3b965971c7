#include "source/Features/BattleView/Stage/HelperComponent.h"

#include "engine/render/Camera.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"

namespace Quib {

DESCRIBE(HelperComponent, BaseSceneComponent, _type, _referenceObject);
DESCRIBE(SubHelperComponent, HelperComponent);
DESCRIBE(SubHelperContainerComponent, BaseSceneComponent);

void HelperComponent::HandleSceneStart() {
  if (!_referenceObject) _referenceObject = Owner();
  _defaultReference = _referenceObject;
  if (!_default) StoreTransformAsDefault();
  SceneObject().OnChangeLayer().Add(Engine::Bind<&HelperComponent::UpdateFollowersLayer>(this));
  UpdateFollowersLayer(SceneObject().Layer());
}

void HelperComponent::HandleDestruction() {
  for (const auto& follower : std::vector(_followers)) {
    if (!follower) continue;
    follower->SetTargetHelper(nullptr);
    follower->SetDefaultHelper(nullptr);
  }
}

// ---- The position

Engine::SceneObject& HelperComponent::GetReferenceTransform() const {
  return _referenceObject ? *_referenceObject : Owner();
}
void HelperComponent::SetReferenceTransform(Engine::Ref<Engine::SceneObject> place) {
  _referenceObject = std::move(place);
}
void HelperComponent::StoreTransformAsDefault(const Engine::SceneObject& place) {
  _default = {place.LocalPosition(), place.LocalScale(), place.LocalRotation()};
}
void HelperComponent::ResetToDefaultTransform() {
  _referenceObject = _defaultReference;
  if (!_default) return;
  Owner().SetLocalPosition(_default->Position);
  Owner().SetLocalScale(_default->Scale);
  Owner().SetLocalRotation(_default->Rotation);
}

// ---- The followers

void HelperComponent::BindObject(FollowerComponent& follower) {
  if (std::ranges::find(_followers, Engine::Ref(follower)) != _followers.end()) return;
  const int32_t layer = Owner().Layer;
  if (layer == VadovViewConstants::AttackerSceneLayer() || layer == VadovViewConstants::DefenderSceneLayer()) {
    follower.SceneObject().SetLayer(layer);
  }
  _followers.emplace_back(follower);
}
void HelperComponent::UnbindObject(FollowerComponent& follower) { std::erase(_followers, Engine::Ref(follower)); }
void HelperComponent::UpdateFollowersLayer(int32_t layer) {
  for (const auto& follower : std::vector(_followers)) {
    if (follower) follower->SceneObject().SetLayer(layer);
  }
}

// ---- Places on a body

void SubHelperContainerComponent::HandleSceneStart() {
  _subHelpers.clear();
  AddPlace(ESubHelper::Camera, "camera_char", EHelper::Camera1);
  AddPlace(ESubHelper::Vfx, "FX_loc", EHelper::CharacterVfx);
  AddPlace(ESubHelper::Vfx1, "FX_loc1", EHelper::CharacterVfx, "FX_loc");
  AddPlace(ESubHelper::Vfx2, "FX_loc2", EHelper::CharacterVfx);
  AddPlace(ESubHelper::Vfx3, "FX_loc3", EHelper::CharacterVfx);
  AddPlace(ESubHelper::Prop, "Prop", EHelper::CharacterProp);
}

void SubHelperContainerComponent::AddPlace(ESubHelper place, const std::string& node, EHelper type,
                                           const std::string& otherNode) {
  auto object = Owner().Child(node);
  if (!object && !otherNode.empty()) object = Owner().Child(otherNode);
  if (!object) return;
  auto& helper = object->Require<SubHelperComponent>();
  helper.SetType(type);
  if (place == ESubHelper::Camera && !object->Find<Engine::Camera>()) object->Add<Engine::Camera>().SetEnabled(false);
  _subHelpers[Engine::EnumName(place)] = helper;
}

}  // namespace Quib
