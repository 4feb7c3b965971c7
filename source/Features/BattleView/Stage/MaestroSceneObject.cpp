#include "source/Features/BattleView/Stage/MaestroSceneObject.h"

#include "engine/core/Error.h"
#include "source/Features/BattleView/Effects/SceneObjectSpawners.h"

namespace Quib {

DESCRIBE(MaestroSceneObject, BaseSceneObject, SelectedTargetFadeTime, PingTargetDelayBeforeVadov, _isForcedBossBattle,
         _forcedBossIndex, _forcedBossId, _helpersParent, _defaultParentTransform, _attackerHelperSpawner,
         _defenderHelperSpawner, _bossAttackerHelperSpawner, _bossDefenderHelperSpawner);

bool MaestroSceneObject::IsBossBattle() const { Engine::NotBuilt("MaestroSceneObject::IsBossBattle"); }
bool MaestroSceneObject::HasFog() const { Engine::NotBuilt("MaestroSceneObject::HasFog"); }
ISceneObjectSpawner& MaestroSceneObject::AttackerSpawner() const {
  Engine::NotBuilt("MaestroSceneObject::AttackerSpawner");
}
ISceneObjectSpawner& MaestroSceneObject::DefenderSpawner() const {
  Engine::NotBuilt("MaestroSceneObject::DefenderSpawner");
}
IAnimationBuffer& MaestroSceneObject::GetAnimationBuffer() const {
  Engine::NotBuilt("MaestroSceneObject::GetAnimationBuffer");
}
void MaestroSceneObject::Initialize(Battle::VadovModel&, QuibVadovView&) {
  Engine::NotBuilt("MaestroSceneObject::Initialize");
}
void MaestroSceneObject::HandleCreation() { Engine::NotBuilt("MaestroSceneObject::HandleCreation"); }
void MaestroSceneObject::HandleInitialized(const VadovMaestroInitializationFinishedMessage&) {
  Engine::NotBuilt("MaestroSceneObject::HandleInitialized");
}

}  // namespace Quib
