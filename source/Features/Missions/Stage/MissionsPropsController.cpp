#include "source/Features/Missions/Stage/MissionsPropsController.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Animation/Play.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionMessages.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(MissionsPropBehaviour, Engine::Component, _scenarioStageFlags, _animator);
DESCRIBE(MissionsPropsController, Engine::Component, _props);

using Morvent::MessageRouter;
using enum MissionsFacade::EAvailableSlotsFlags;

// ---- One prop

bool MissionsPropBehaviour::IsPartOf(EScenarioStageFlags stage) const {
  return (_scenarioStageFlags & stage) != EScenarioStageFlags::None;
}
void MissionsPropBehaviour::SetSceneObjectEnabled(bool isEnabled) { Owner().SetActive(isEnabled); }
Engine::Routine MissionsPropBehaviour::Enter() {
  SetSceneObjectEnabled(true);
  if (_animator) co_await Play(_animator, "in", "Entered");
}

// ---- All props

static EScenarioStageFlags StageOf(int32_t slots) { return EScenarioStageFlags(1 << std::clamp(slots - 2, 0, 4)); }

void MissionsPropsController::HandleEnable() {
  The<MissionsFacade>()->OnEvaluateReceived.Add(Engine::Bind<&MissionsPropsController::HandleMission>(this));
  MessageRouter::AddListener<CurtainTransitionMessage>(Engine::Bind<&MissionsPropsController::HandleCurtain>(this));
  UpdateScenarioState();
}
void MissionsPropsController::HandleDisable() {
  if (const auto facade = The<MissionsFacade>()) {
    facade->OnEvaluateReceived.Remove(Engine::Bind<&MissionsPropsController::HandleMission>(this));
  }
  MessageRouter::RemoveListener<CurtainTransitionMessage>(Engine::Bind<&MissionsPropsController::HandleCurtain>(this));
}

// The props of a new place stay hidden until the player can see them enter.
void MissionsPropsController::UpdateScenarioState() {
  const auto facade = The<MissionsFacade>();
  const auto mission = facade->GetIdleMission();
  if (!mission || _growing.IsRunning()) return;
  const bool isGrowing = facade->HasNewAvailableSlots(Scenario);  // call it first: it also updates AvailableSlots
  Show(StageOf(mission->AvailableSlots - (isGrowing ? 1 : 0)));
}

void MissionsPropsController::Show(EScenarioStageFlags stage) {
  _currentScenarioStage = stage;
  for (const auto& prop : _props) prop->SetSceneObjectEnabled(prop->IsPartOf(stage));
}

void MissionsPropsController::HandleCurtain(const CurtainTransitionMessage& message) {
  const auto facade = The<MissionsFacade>();
  if (message.State != CurtainTransitionMessage::ETransitionState::Ended) return;
  if (!facade->HasNewAvailableSlots(Scenario)) return;
  facade->DismissNewSlotsNotification(Scenario);
  StopRoutine(_growing);
  _growing = StartRoutine(Grow(StageOf(facade->GetIdleMission()->AvailableSlots)));
}

// Props that the new stage lacks stay until its new ones cover them.
Engine::Routine MissionsPropsController::Grow(EScenarioStageFlags stage) {
  for (const auto& prop : _props) {
    if (prop->IsPartOf(stage) && !prop->IsPartOf(_currentScenarioStage)) co_await prop->Enter();
  }
  Show(stage);
}

}  // namespace Quib
