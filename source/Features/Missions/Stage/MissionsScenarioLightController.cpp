#include "source/Features/Missions/Stage/MissionsScenarioLightController.h"

#include "source/Features/BattleView/Ambiance/AmbianceManager.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(MissionsScenarioLightController, Engine::Component, _stage, _lights, _darkAmbiance, _ambianceManager);

void MissionsScenarioLightController::HandleSceneStart() { _ambianceManager->RegisterAmbiance(_darkAmbiance); }

// The light is on while the stage is hidden, so that other screens get back their usual colours.
void MissionsScenarioLightController::HandleFrame() {
  const auto mission = The<MissionsFacade>()->GetIdleMission();
  SetLightSwitch(!_stage->IsActive() || (mission && mission->HasCharacterSelected()) || !TutorialStatus::IsCompleted());
}

void MissionsScenarioLightController::SetLightSwitch(bool isOn) {
  if (std::exchange(_lightSwitch, isOn) == isOn) return;
  _ambianceManager->SetAmbiance(isOn ? AmbianceManager::NORMAL_AMBIANCE : _darkAmbiance->Id);
  _lights->SetActive(isOn);
}

}  // namespace Quib
