#include "source/Features/BattleView/Hud/VadovStatusBarViewModel.h"

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Hud/BossStatusBarViewModel.h"
#include "source/Features/BattleView/Hud/CharacterHealthBarSetup.h"
#include "source/Features/BattleView/Stage/LifeBarPositionData.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovStatusBarViewModel, ViewModel, IsInCloseUp, _bars, _bossStatusBar, _healthBarSetup);

void VadovStatusBarViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&VadovStatusBarViewModel::Add, &VadovStatusBarViewModel::Activate, &VadovStatusBarViewModel::Remove,
                   &VadovStatusBarViewModel::Show, &VadovStatusBarViewModel::ShowHealth,
                   &VadovStatusBarViewModel::ShowTimer, &VadovStatusBarViewModel::RefreshTimer,
                   &VadovStatusBarViewModel::Ping, &VadovStatusBarViewModel::ChangeStatusEffect,
                   &VadovStatusBarViewModel::ChangePersonality, &VadovStatusBarViewModel::ChangeBossBuff,
                   &VadovStatusBarViewModel::ChangeSpecialBuff, &VadovStatusBarViewModel::PingStatusEffect,
                   &VadovStatusBarViewModel::ChangeAssist, &VadovStatusBarViewModel::EnterCloseUp,
                   &VadovStatusBarViewModel::LeaveCloseUp>(this);
}

void VadovStatusBarViewModel::OnShow() {
  ViewModel::OnShow();
  The<LifeBarPositionData>()->Initialize();
}

void VadovStatusBarViewModel::OnHide() {
  ViewModel::OnHide();
  _bars.Clear();
  _boss = nullptr;
  IsInCloseUp = false;
  if (!_bossStatusBar) return;
  _bossStatusBar->ClearStatusBar();
  _bossStatusBar->Owner().SetActive(false);
}

// ---- The fighters' bars

static bool IsBoss(const Engine::Ref<ISceneObject>& fighter) {
  const auto stage = MaestroSceneObject::Instance();
  return stage && stage->Boss && stage->Boss->UniqueId == fighter->Identifier();
}

CharacterStatusBarViewModel* VadovStatusBarViewModel::BarOf(const Engine::Ref<ISceneObject>& fighter) const {
  return _boss && fighter == _boss ? &*_bossStatusBar : _bars.Of(fighter);
}

void VadovStatusBarViewModel::Add(const AddStatusBarMessage& message) {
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

// ---- The values

void VadovStatusBarViewModel::Activate(const ActivateStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (!bar) return;
  bar->Owner().SetActive(true);
  bar->UpdateVisibility(true);
  bar->UpdateHealthValue(message.CurrentHealth, message.MaxHealth, /*instant=*/true, /*hasLeast=*/true);
}

void VadovStatusBarViewModel::Remove(const RemoveStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (!bar) return;
  bar->Owner().SetActive(false);
  Morvent::MessageRouter::RaiseMessage(ClearStatsToolTipMessage());
}

void VadovStatusBarViewModel::Show(const ShowStatusBarMessage& message) {
  if (auto* bar = BarOf(message.SceneObject)) bar->UpdateVisibility(message.Visibility);
}

void VadovStatusBarViewModel::ShowHealth(const HealthStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (bar) bar->UpdateHealthValue(message.Current, message.Max, !message.AnimateTransition, /*hasLeast=*/true);
}

static float ShareOf(float percent) { return std::clamp(percent / 100, 0.f, 1.f); }

void VadovStatusBarViewModel::ShowTimer(const ActionTimerStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (bar) bar->UpdateSpeedValue(ShareOf(message.FromValue), ShareOf(message.ToValue), message.Duration);
}

void VadovStatusBarViewModel::RefreshTimer(const ActionTimerRefreshStatusBarMessage& message) {
  if (auto* bar = BarOf(message.SceneObject)) bar->UpdateSpeedValue(ShareOf(message.ToValue), message.Duration);
}

void VadovStatusBarViewModel::Ping(const ActionTimerPingMessage& message) {
  if (auto* bar = BarOf(message.SceneObject)) bar->PingActionTimerBar();
}

// ---- Buffs

void VadovStatusBarViewModel::ChangeStatusEffect(const StatusEffectStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (!bar) return;
  bar->ChangeBuff(bar->BuffsData,
                  {.Kind = EBuffKind::StatusEffect,
                   .StatusEffectType = message.StatusEffectType,
                   .BuffPolarity = message.BuffPolarity},
                  message.ChangeCount);
}

void VadovStatusBarViewModel::ChangePersonality(const PersonalityStatusBarMessage& message) {
  static const std::map<Battle::ESkillType, Battle::EPersonalityBuffType> shown{
      {Battle::ESkillType::Rivalry, Battle::EPersonalityBuffType::Rivalry},
      {Battle::ESkillType::Friendship, Battle::EPersonalityBuffType::Friendship}};
  auto* bar = BarOf(message.SceneObject);
  const auto type = shown.find(message.RelatedSkill->SkillType);
  if (!bar || type == shown.end()) return;
  bar->ChangeBuff(
      bar->BuffsData,
      {.Kind = EBuffKind::Personality, .PersonalityBuffType = type->second, .RelatedSkill = message.RelatedSkill},
      message.ToggleValue ? 1 : -1);
}

void VadovStatusBarViewModel::ChangeBossBuff(const BossBuffStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (!bar) return;
  bar->ChangeBuff(
      bar->BuffsData,
      {.Kind = EBuffKind::Boss, .SkillId = message.BossBuffSkillId, .SkillVersion = message.BossBuffSkillVersion},
      message.Count);
}

void VadovStatusBarViewModel::ChangeSpecialBuff(const SpecialBuffStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (!bar) return;
  const auto change = [&](auto& row, const std::string& icon) {
    if (message.Count > 0 && icon.empty()) return;  // no icon in this row; messages that remove a buff never have icons
    bar->ChangeBuff(row,
                    {.Kind = EBuffKind::Special,
                     .SkillId = message.SpecialBuffSkillId,
                     .SkillVersion = message.SpecialBuffSkillVersion,
                     .BuffStackIcon = icon},
                    message.Count);
  };
  change(bar->BuffsData, message.BuffStackIcon);
  change(bar->SideBuffsData, message.BuffStackSideIcon);
}

void VadovStatusBarViewModel::PingStatusEffect(const PingStatusEffectStatusBarMessage& message) {
  if (auto* bar = BarOf(message.SceneObject)) bar->PingStatusEffect(message.StatusEffectType);
}

void VadovStatusBarViewModel::ChangeAssist(const AssistBuffStatusBarMessage& message) {
  auto* bar = BarOf(message.SceneObject);
  if (bar) bar->ChangeBuff(bar->BuffsData, {.Kind = EBuffKind::Assist}, message.Assisting ? 1 : -1);
}

}  // namespace Quib
