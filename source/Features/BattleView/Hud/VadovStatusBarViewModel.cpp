#include "source/Features/BattleView/Hud/VadovStatusBarViewModel.h"

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Hud/BossStatusBarViewModel.h"
#include "source/Features/BattleView/Hud/CharacterHealthBarSetup.h"
#include "source/Features/BattleView/Stage/LifeBarPositionData.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Bars = VadovStatusBarViewModel;

DESCRIBE(VadovStatusBarViewModel, ViewModel, IsInCloseUp, _bars, _bossStatusBar, _healthBarSetup);

void Bars::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&Bars::Add, &Bars::Activate, &Bars::Remove, &Bars::Show, &Bars::ShowHealth, &Bars::ShowTimer,
                   &Bars::RefreshTimer, &Bars::Ping, &Bars::EnterCloseUp, &Bars::LeaveCloseUp>(this);
}

void Bars::OnShow() {
  ViewModel::OnShow();
  The<LifeBarPositionData>()->Initialize();
}

void Bars::OnHide() {
  ViewModel::OnHide();
  _bars.Clear();
  _boss = nullptr;
  IsInCloseUp = false;
  if (_bossStatusBar) _bossStatusBar->Owner().SetActive(false);
}

// ---- Whose bar

static bool IsBoss(const Engine::Ref<ISceneObject>& fighter) {
  const auto stage = MaestroSceneObject::Instance();
  return stage && stage->Boss && stage->Boss->UniqueId == fighter->Identifier();
}

CharacterStatusBarViewModel* Bars::BarOf(const Engine::Ref<ISceneObject>& fighter) const {
  return _boss && fighter == _boss ? &*_bossStatusBar : _bars.Of(fighter);
}

void Bars::Add(const AddStatusBarMessage& message) {
  const auto& fighter = message.SceneObject;
  if (!fighter || BarOf(fighter)) return;
  if (_bossStatusBar && IsBoss(fighter)) {
    _boss = fighter;
    _bossStatusBar->Owner().SetActive(true);
  } else {
    const float height = message.VadovCharacter ? The<LifeBarPositionData>()->Of(message.VadovCharacter->Name) : 0;
    _bars.Add(fighter, {0, height, 0});
  }
  BarOf(fighter)->Setup(message, _healthBarSetup ? _healthBarSetup->HealthGradient : Engine::Gradient());
}

// ---- What it shows

void Bars::Activate(const ActivateStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (!bar) return;
  bar->Owner().SetActive(true);
  bar->UpdateVisibility(true);
  bar->UpdateHealthValue(message.CurrentHealth, message.MaxHealth, /*instant=*/true, /*hasLeast=*/true);
}

void Bars::Remove(const RemoveStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (!bar) return;
  bar->Owner().SetActive(false);
  Morvent::MessageRouter::RaiseMessage(ClearStatsToolTipMessage());
}

void Bars::Show(const ShowStatusBarMessage& message) {
  if (auto* bar = BarOf(message.SceneObject)) bar->UpdateVisibility(message.Visibility);
}

void Bars::ShowHealth(const HealthStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (bar) bar->UpdateHealthValue(message.Current, message.Max, !message.AnimateTransition, /*hasLeast=*/true);
}

static float ShareOf(float percent) { return std::clamp(percent / 100, 0.f, 1.f); }

void Bars::ShowTimer(const ActionTimerStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (bar) bar->UpdateSpeedValue(ShareOf(message.FromValue), ShareOf(message.ToValue), message.Duration);
}

void Bars::RefreshTimer(const ActionTimerRefreshStatusBarMessage& message) {
  if (auto* bar = BarOf(message.SceneObject)) bar->UpdateSpeedValue(ShareOf(message.ToValue), message.Duration);
}

void Bars::Ping(const ActionTimerPingMessage& message) {
  if (auto* bar = BarOf(message.SceneObject)) bar->PingActionTimerBar();
}

}  // namespace Quib
