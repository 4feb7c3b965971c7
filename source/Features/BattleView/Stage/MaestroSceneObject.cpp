#include "source/Features/BattleView/Stage/MaestroSceneObject.h"

#include "engine/core/Error.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Effects/SceneObjectSpawners.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"

namespace Quib {

DESCRIBE(MaestroSceneObject, BaseSceneObject, SelectedTargetFadeTime, PingTargetDelayBeforeVadov, _isForcedBossBattle,
         _forcedBossIndex, _forcedBossId, _helpersParent, _defaultParentTransform, _attackerHelperSpawner,
         _defenderHelperSpawner, _bossAttackerHelperSpawner, _bossDefenderHelperSpawner);

void MaestroSceneObject::HandleCreation() {
  _instance = *this;
  Morvent::MessageRouter::AddListener<VadovMaestroInitializationFinishedMessage>(
      Engine::Bind<&MaestroSceneObject::HandleInitialized>(this));
}

bool MaestroSceneObject::IsBossBattle() const {
  return _isForcedBossBattle || dynamic_cast<const IBossStageInfo*>(Stage.get()) != nullptr;
}
bool MaestroSceneObject::HasFog() const { return dynamic_cast<const EnduranceTowerStageInfo*>(Stage.get()) != nullptr; }

ISceneObjectSpawner& MaestroSceneObject::AttackerSpawner() const {
  if (IsBossBattle()) return *_bossAttackerHelperSpawner;
  return *_attackerHelperSpawner;
}
ISceneObjectSpawner& MaestroSceneObject::DefenderSpawner() const {
  if (IsBossBattle()) return *_bossDefenderHelperSpawner;
  return *_defenderHelperSpawner;
}

void MaestroSceneObject::Initialize(Battle::VadovModel&, QuibVadovView&) {
  Engine::NotBuilt("MaestroSceneObject::Initialize");
}
void MaestroSceneObject::HandleInitialized(const VadovMaestroInitializationFinishedMessage&) {
  Engine::NotBuilt("MaestroSceneObject::HandleInitialized");
}

}  // namespace Quib
