#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/Binding.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Game/Catalogue/Models/EGachaBehavior.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// A command for a gacha wheel.
struct RouletteBehavior {
  GachaFacade::ESpinStatus SpinStatus = GachaFacade::ESpinStatus::Ready;
  int32_t Result = 0;                    // the slot to stop at
  std::vector<EGachaBehavior> Behavior;  // the wheel picks one of these endings
  int32_t SlotCount = 10;
};

// Spins a gacha wheel: it accelerates, turns at full speed until the result is known, and stops at the result's slot.
// Then it calls an operation of the view model beside it.
class RouletteBehaviorBinding : public Binding {
 public:
  static constexpr std::string_view StateIdle = "idle", StateAccell = "accell", StateFullSpeed = "full_speed",
                                    StateCheckResult = "check_result", StateDecel = "decel", StateEnd = "end",
                                    StateSkip = "skip";

  std::string OnSpinEndMethodBinding;
  Engine::Ref<Engine::SceneObject> TargetObject;  // the wheel

  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleFrame() override;
  void SetValue(const Engine::Any& value) override;
  bool Running() const { return _currentState != StateIdle; }

 private:
  void OnGachaReset(const GachaResetMessage& message);
  void ApplyResult(const RouletteBehavior& order);
  void TurnWheel();
  void SetTrigger(const char* trigger);
  const char* ChooseEnding() const;
  bool HasStopped() const;
  void EndSpin();

  std::string_view _currentState = StateIdle;
  float _elapsedTime = 0;  // at full speed
  float _minFullSpeedTime = 0.7f;
  float _finalStopAngle = 0;
  bool _resultOk = false;
  std::vector<EGachaBehavior> _behavior;
  Engine::Ref<ViewModel> _baseViewModel;
  Engine::Ref<Engine::Animator> _animator;
  DESCRIBED(RouletteBehaviorBinding)
};

}  // namespace Quib
