#pragma once

#include "engine/scene/Component.h"

namespace Engine {
struct Animator;
}

namespace Quib {

struct CurtainTransitionMessage;
class IdleMission;

// How far the stage has grown: one step for each place for characters from the third one on.
ENUM(EScenarioStageFlags, None = 0, Stage1 = 1, Stage2 = 2, Stage3 = 4, Stage4 = 8, Stage5 = 16)
FLAGS(EScenarioStageFlags)

// A piece of the set.
class MissionsPropBehaviour : public Engine::Component {
 public:
  bool IsPartOf(EScenarioStageFlags stage) const;
  void SetSceneObjectEnabled(bool isEnabled);
  Engine::Routine Enter();  // ends when the prop stands

 private:
  EScenarioStageFlags _scenarioStageFlags = EScenarioStageFlags::None;
  Engine::Ref<Engine::Animator> _animator;  // none: the prop appears without an animation
  DESCRIBED(MissionsPropBehaviour)
};

// Shows the props for the number of places. Props for new places enter before the player's eyes, once the curtain is
// open.
class MissionsPropsController : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleMission(const std::shared_ptr<IdleMission>&) { UpdateScenarioState(); }
  void HandleCurtain(const CurtainTransitionMessage& message);
  void UpdateScenarioState();
  void Show(EScenarioStageFlags stage);
  Engine::Routine Grow(EScenarioStageFlags stage);

  std::vector<Engine::Ref<MissionsPropBehaviour>> _props;
  EScenarioStageFlags _currentScenarioStage = EScenarioStageFlags::None;
  Engine::RoutineHandle _growing;
  DESCRIBED(MissionsPropsController)
};

}  // namespace Quib
