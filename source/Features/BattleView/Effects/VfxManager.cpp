#include "source/Features/BattleView/Effects/VfxManager.h"

#include "framework/Scenes/GameObjectUtils.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Director/VadovViewExceptions.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"

namespace Quib {

void VfxInstance::Stop() {
  const auto playing = std::exchange(_playingVfx, nullptr);
  if (playing && playing->PlayCount() == _playCount) playing->Stop();
}

// ---- The place of an effect

// Lets the effect follow the helper; without one it stays where it is.
static void Follow(VfxSceneObject& vfx, const Engine::Ref<HelperComponent>& helper) {
  auto& follower = vfx.Owner().Require<FollowerComponent>();
  follower.SetDefaultHelper(helper);
  follower.ResetToDefault();
}

static void PutAt(VfxSceneObject& vfx, const Engine::SceneObject& place) {
  Follow(vfx, nullptr);
  vfx.Owner().SetPosition(place.Position());
}

// ---- Starting and recycling

void VfxManager::AddVfxTemplate(const std::string& vfxId, VfxSceneObject& vfxSceneObject) {
  if (const auto existing = _view.Objects->GetSceneObject(vfxId, /*excludeHelpers=*/true)) {
    if (&existing->EngineObject() != &vfxSceneObject.Owner()) Engine::Destroy(vfxSceneObject.Owner());
    return;
  }
  _view.Objects->AddSceneObject(vfxId, vfxSceneObject);
  vfxSceneObject.Owner().SetParent(_view.Root->DefaultParentTransform());
  Recycle(vfxSceneObject);
  _vfxPool.AddVfxTemplate(vfxId, vfxSceneObject);
}

void VfxManager::Recycle(VfxSceneObject& vfx) const {
  Follow(vfx, _view.Objects->GetHelper(EHelper::Hidden));
  vfx.Owner().SetActive(false);
}

// ---- One-shot effects

void VfxManager::PlayVfxOneShotAndFollow(const std::string& vfxId, const std::string& helperId) {
  for (const auto& helper : _view.Objects->GetHelpers(helperId)) {
    const auto vfx = _vfxPool.GetVfxInstance(vfxId);
    if (!vfx) return;
    vfx->SetLayer(helper->SceneObject().Layer());
    Follow(*vfx, helper);
    vfx->PlayOneShot(Engine::Bind<&VfxManager::Recycle>(this));
  }
}

// Returns the place for effects on a fighter's body, or null if the body has none.
static Engine::Ref<HelperComponent> PlaceOn(const ISceneObject& fighter) {
  for (HelperComponent* helper : fighter.EngineObject().FindAllBelow<HelperComponent>()) {
    if (helper->Type() == EHelper::CharacterVfx) return *helper;
  }
  return {};
}

void VfxManager::PlayVfxOneShotAndFollow(const std::string& vfxId, const ISceneObject& sceneTarget) {
  const auto vfx = _vfxPool.GetVfxInstance(vfxId);
  if (!vfx) return;
  vfx->SetLayer(sceneTarget.Layer());
  Follow(*vfx, PlaceOn(sceneTarget));
  vfx->PlayOneShot(Engine::Bind<&VfxManager::Recycle>(this));
}

void VfxManager::PlayVfxOneShotAtPosition(const std::string& vfxId, const std::string& helperId) {
  for (const auto& helper : _view.Objects->GetHelpers(helperId)) {
    const auto vfx = _vfxPool.GetVfxInstance(vfxId);
    if (!vfx) return;
    const Engine::SceneObject& place = helper->GetReferenceTransform();
    PutAt(*vfx, place);
    vfx->Owner().SetRotation(place.Rotation());
    SetVfxLayer(*vfx, helperId);
    vfx->PlayOneShot(Engine::Bind<&VfxManager::Recycle>(this));
  }
}

static constexpr EHelper _attackerSide[] = {EHelper::Attacker,     EHelper::AttackerProp,   EHelper::AtkRef,
                                            EHelper::AtkRef2,      EHelper::Atk_Area_Stage, EHelper::Atk_Area,
                                            EHelper::AttackerVfx,  EHelper::AttackerVfx1,   EHelper::AttackerVfx2,
                                            EHelper::AttackerVfx3, EHelper::AttackerFront,  EHelper::AttackerBack};
static constexpr EHelper _defenderSide[] = {EHelper::Defender,      EHelper::DefenderProp,   EHelper::DefenderVfx,
                                            EHelper::DefenderFront, EHelper::DefenderBack,   EHelper::DefRef,
                                            EHelper::DefRef2,       EHelper::Def_Area_Stage, EHelper::Def_Area,
                                            EHelper::DefenderVfx1,  EHelper::DefenderVfx2,   EHelper::DefenderVfx3};

// "Attacker" means the active fighter, whatever the team. If it is of Team2, the places of both sides are swapped.
void VfxManager::SetVfxLayer(VfxSceneObject& vfx, const std::string& helperId) const {
  const auto place = Engine::EnumValue<EHelper>(helperId, /*ignoreCase=*/true);
  const auto isAmong = [&](const auto& side) { return place && std::ranges::find(side, *place) != std::end(side); };
  const auto team = _view.Characters->GetCharacterTeam(_view.Characters->SelectedAttacker());
  int32_t layer = 0;
  if (team != Battle::EVadovTeam::Undefined && (isAmong(_attackerSide) || isAmong(_defenderSide))) {
    const bool isOnLeft = isAmong(_attackerSide) == (team == Battle::EVadovTeam::Team1);
    layer =
        isOnLeft ? VadovViewConstants::ParticleAttackerSceneLayer() : VadovViewConstants::ParticleDefenderSceneLayer();
  }
  Morvent::GameObjectUtils::SetLayerRecursive(vfx.Owner(), layer);
}

void VfxManager::PlayVfxOneShotOnGround(const std::string& vfxId, const ISceneObject& sceneTarget) {
  const auto vfx = _vfxPool.GetVfxInstance(vfxId);
  if (!vfx) return;
  PutAt(*vfx, sceneTarget.EngineObject());
  Morvent::GameObjectUtils::SetLayerRecursive(vfx->Owner(), sceneTarget.Layer());
  vfx->PlayOneShot(Engine::Bind<&VfxManager::Recycle>(this));
}

// ---- Persistent effects

VfxInstance VfxManager::PlayVfxPersistentAtPosition(const std::string& vfxId, const ISceneObject& followSceneObject,
                                                    bool useDefaultPosition) {
  const auto vfx = _vfxPool.GetVfxInstance(vfxId);
  if (!vfx) return {};
  const auto follower = followSceneObject.GetSceneComponentOfType<FollowerComponent>();
  const auto home = useDefaultPosition && follower ? follower->GetDefaultHelper() : nullptr;
  PutAt(*vfx, home ? home->Owner() : followSceneObject.EngineObject());
  Morvent::GameObjectUtils::SetLayerRecursive(vfx->Owner(), followSceneObject.Layer());
  vfx->PlayPersistent(Engine::Bind<&VfxManager::Recycle>(this));
  return VfxInstance(*vfx);
}

VfxInstance VfxManager::PlayVfxPersistentAndFollow(const std::string& vfxId, const ISceneObject& followSceneObject) {
  const auto place = PlaceOn(followSceneObject);
  if (!place) {
    throw VadovViewException(
        "[VfxManager::PlayVfxPersistentAndFollow] Couldn't find Vfx helper 'CharacterVfx' in scene object '" +
        followSceneObject.EngineObject().Name + "'");
  }
  const auto vfx = _vfxPool.GetVfxInstance(vfxId);
  if (!vfx) return {};
  vfx->SetLayer(followSceneObject.Layer());
  Follow(*vfx, place);
  vfx->PlayPersistent(Engine::Bind<&VfxManager::Recycle>(this));
  return VfxInstance(*vfx);
}

}  // namespace Quib
