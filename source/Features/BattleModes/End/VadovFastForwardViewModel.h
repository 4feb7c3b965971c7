#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class NewVadovFacade;
class VadovFastForwardSoundController;

// The controls of a battle's speed, of automatic play and of the menu. The chosen speed is remembered. When the
// controls are hidden, the speed becomes normal again.
class VadovFastForwardViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> AutoBattle;
  PropertyBinding<int32_t> FastForwardIndex;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleDestruction() override;
  void OnFastForwardClick();
  void OnAutoBattleClick() { SwitchAutoBattle(!AutoBattle); }
  void OnMenuButtonClick();

 private:
  Engine::Routine BeginWithBattle();
  int32_t ChooseInitialStep() const;
  void SetupTimescaleIndex(int32_t step);
  void Apply(int32_t step, float timeScale);
  void ApplyDefault();
  void SwitchAutoBattle(bool isOn);
  void StopAutoBattle() { SwitchAutoBattle(false); }

  std::vector<float> _fastForwardTimeScales;  // the speed of each step
  int32_t _defaultTutorialTimeScaleIndex = 1;
  Engine::Ref<VadovFastForwardSoundController> _vadovFastForwardSoundController;
  Engine::Ref<NewVadovFacade> _battle;
  int32_t _initialStep = 0, _step = 0;
  DESCRIBED(VadovFastForwardViewModel)
};

}  // namespace Quib
