#include "source/Features/BattleView/Stage/MaestroSceneObject.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/Effects/SceneObjectSpawners.h"
#include "source/Features/BattleView/Loading/VadovViewLoader.h"
#include "source/Features/BattleView/Stage/BattleDownloads.h"
#include "source/Features/BattleView/Stage/HelperComponent.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "source/Features/BattleView/StageMessages.h"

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

ISceneObjectSpawner& MaestroSceneObject::AttackerSpawner() const {
  if (IsBossBattle()) return *_bossAttackerHelperSpawner;
  return *_attackerHelperSpawner;
}
ISceneObjectSpawner& MaestroSceneObject::DefenderSpawner() const {
  if (IsBossBattle()) return *_bossDefenderHelperSpawner;
  return *_defenderHelperSpawner;
}

// ---- The start: loads everything, then starts the battle

void MaestroSceneObject::HandleInitialized(const VadovMaestroInitializationFinishedMessage& message) {
  const auto view = message.VadovView.As<QuibVadovView>();
  if (view) Begin(*view, *message.VadovModel, message.VadovMaestro);  // other views need no stage
}
void MaestroSceneObject::Initialize(Battle::VadovModel& vadovModel, QuibVadovView& vadovView) {
  Begin(vadovView, vadovModel, nullptr);
}
void MaestroSceneObject::Begin(QuibVadovView& vadovView, Battle::VadovModel& vadovModel,
                               const Engine::Ref<VadovMaestro>& vadovMaestro) {
  if (!std::exchange(_initialized, true)) StartRoutine(StartUp(vadovView, &vadovModel, vadovMaestro));
}

// A failed step leaves a gap on the stage, but the battle begins: otherwise the loading screen would never close.
Engine::Routine MaestroSceneObject::StartUp(Engine::Ref<QuibVadovView> view, Battle::VadovModel* model,
                                            Engine::Ref<VadovMaestro> vadovMaestro) {
  const auto attempt = [](const auto& step) { Engine::FrameClock::Guard("The battle's stage is not whole", step); };
  co_await StartRoutine(BattleDownloads::WaitForAll(model));
  attempt([&] { RegisterPlaces(*view); });
  attempt([&] { view->Loader->SetRegion(model->RegionId); });
  if (IsBossBattle()) attempt([&] { StartRoutine(view->Loader->LoadBossMusic()); });
  attempt([&] { StartRoutine(view->Loader->AddStatusVfx()); });
  co_await BringFighters(view, model);
  co_await Engine::NextFrame();
  attempt([&] { view->ResetScene(); });
  if (!vadovMaestro) co_return;
  co_await Engine::NextFrame();
  vadovMaestro->StartBattle();
}

void MaestroSceneObject::RegisterPlaces(QuibVadovView& view) const {
  for (HelperComponent* helper : Owner().FindAllBelow<HelperComponent>(true)) {
    view.Objects->AddSceneObject(Engine::EnumName(helper->Type()), helper->SceneObject());
    helper->StoreTransformAsDefault();
  }
  for (StageComponent* stage : Owner().FindAllBelow<StageComponent>(true)) {
    view.Objects->AddSceneObject(Engine::EnumName(stage->StageIdentifier()), stage->SceneObject());
  }
}

Engine::Routine MaestroSceneObject::BringFighters(Engine::Ref<QuibVadovView> view, Battle::VadovModel* model) {
  std::vector<Engine::RoutineHandle> coming;
  for (const auto* team : {&model->Team1, &model->Team2}) {
    int32_t order = 0;
    for (Battle::VadovCharacter* character : *team)
      coming.push_back(StartRoutine(BringFighter(view, character, order++)));
  }
  for (const Engine::RoutineHandle& fighter : coming) co_await fighter;
}

Engine::Routine MaestroSceneObject::BringFighter(Engine::Ref<QuibVadovView> view,
                                                 Engine::Ref<Battle::VadovCharacter> character, int32_t teamOrder) {
  co_await view->Loader->AddCharacter(character, teamOrder);
  if (character->Stats.Health.IsAlive()) co_return;
  const auto fallen = view->Objects->GetSceneObject(character->UniqueId, /*excludeHelpers=*/true);
  if (fallen) fallen->EngineObject().SetActive(false);
}

}  // namespace Quib
