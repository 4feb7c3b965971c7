#include "source/Features/BattleModes/End/VadovFastForwardViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Features/BattleModes/End/BattlePopupViewModel.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/BattleViewStates.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/Hud/VadovFastForwardSoundController.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovFastForwardViewModel, InitializableViewModel, AutoBattle, FastForwardIndex, OnFastForwardClick,
         OnAutoBattleClick, OnMenuButtonClick, _fastForwardTimeScales, _defaultTutorialTimeScaleIndex,
         _vadovFastForwardSoundController);

static GameConfigDataProvider& Stored() { return The<ClientDataStorage>()->GameConfigDataProvider; }

void VadovFastForwardViewModel::Initialize() { _battle = The<NewVadovFacade>(); }

void VadovFastForwardViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _initialStep = _step = ChooseInitialStep();
  _battle->OnForceDisableAutoBattle.Add(Engine::Bind<&VadovFastForwardViewModel::StopAutoBattle>(this));
  AutoBattle = false;
  StartRoutine(BeginWithBattle());
}

int32_t VadovFastForwardViewModel::ChooseInitialStep() const {
  if (Stored().HasBattleSpeed()) return Stored().GetBattleSpeed();
  return TutorialStatus::IsOnRailsCompleted() ? 0 : _defaultTutorialTimeScaleIndex;
}

Engine::Routine VadovFastForwardViewModel::BeginWithBattle() {
  co_await Engine::Until([this] { return _battle->VadovMaestro && _battle->VadovMaestro->IsVadovReady(); });
  SetupTimescaleIndex(_initialStep);
}

void VadovFastForwardViewModel::OnHide() {
  if (_battle) {
    _battle->OnForceDisableAutoBattle.Remove(Engine::Bind<&VadovFastForwardViewModel::StopAutoBattle>(this));
  }
  StopAllRoutines();
  if (_step != _initialStep) {
    Stored().SetBattleSpeed(_step);
    Stored().Save();
  }
  ApplyDefault();
  InitializableViewModel::OnHide();
}

void VadovFastForwardViewModel::HandleDestruction() {
  if (IsShown()) ApplyDefault();  // a reset of the game destroys this while it shows
  InitializableViewModel::HandleDestruction();
}

// ---- The speed

void VadovFastForwardViewModel::OnFastForwardClick() {
  if (_fastForwardTimeScales.empty()) return;
  SetupTimescaleIndex((_step + 1) % int32_t(_fastForwardTimeScales.size()));
  Stored().SetBattleSpeed(_step);  // the game may be closed before the battle is over
}

void VadovFastForwardViewModel::SetupTimescaleIndex(int32_t step) {
  if (step < 0 || size_t(step) >= _fastForwardTimeScales.size()) return ApplyDefault();
  Apply(step, _fastForwardTimeScales[size_t(step)]);
  if (_vadovFastForwardSoundController) _vadovFastForwardSoundController->SetSnapshotIndex(step);
}

void VadovFastForwardViewModel::ApplyDefault() {
  Apply(0, 1);
  if (_vadovFastForwardSoundController) _vadovFastForwardSoundController->SetDefaultSnapshot();
}

void VadovFastForwardViewModel::Apply(int32_t step, float timeScale) {
  FastForwardIndex = _step = step;
  if (_battle) _battle->UpdateFastForwardByIndex(step);
  Engine::Time::SetScale(timeScale);
}

// ---- Automatic play and the menu

void VadovFastForwardViewModel::SwitchAutoBattle(bool isOn) {
  Morvent::MessageRouter::RaiseMessage(OnAutoBattleButtonClick{.AutoBattleOn = isOn});
  AutoBattle = isOn;
}

void VadovFastForwardViewModel::OnMenuButtonClick() {
  BattlePopupViewModel::Open(BattleViewStates::VADOV_SETTINGS_MENU);
}

}  // namespace Quib
