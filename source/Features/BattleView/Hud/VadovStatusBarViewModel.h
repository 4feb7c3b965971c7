#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/CharacterStatusBarViewModel.h"
#include "source/Features/BattleView/Hud/FighterTags.h"

namespace Quib {

class BossStatusBarViewModel;
class CharacterHealthBarSetup;
struct ActionTimerPingMessage;
struct ActionTimerRefreshStatusBarMessage;
struct ActionTimerStatusBarMessage;
struct ActivateStatusBarMessage;
struct AssistBuffStatusBarMessage;
struct BossBuffStatusBarMessage;
struct EnterVadovCameraMessage;
struct ExitVadovCameraMessage;
struct HealthStatusBarMessage;
struct PersonalityStatusBarMessage;
struct PingStatusEffectStatusBarMessage;
struct RemoveStatusBarMessage;
struct ShowStatusBarMessage;
struct SpecialBuffStatusBarMessage;
struct StatusEffectStatusBarMessage;

// The bars of all fighters. A boss has a special one, in a fixed place.
class VadovStatusBarViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsInCloseUp;  // hides the bars, because the fighters aren't below them

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void Add(const AddStatusBarMessage& message);
  void Activate(const ActivateStatusBarMessage& message);
  void Remove(const RemoveStatusBarMessage& message);
  void Show(const ShowStatusBarMessage& message);
  void ShowHealth(const HealthStatusBarMessage& message);
  void ShowTimer(const ActionTimerStatusBarMessage& message);
  void RefreshTimer(const ActionTimerRefreshStatusBarMessage& message);
  void Ping(const ActionTimerPingMessage& message);
  void ChangeStatusEffect(const StatusEffectStatusBarMessage& message);
  void ChangePersonality(const PersonalityStatusBarMessage& message);
  void ChangeBossBuff(const BossBuffStatusBarMessage& message);
  void ChangeSpecialBuff(const SpecialBuffStatusBarMessage& message);
  void PingStatusEffect(const PingStatusEffectStatusBarMessage& message);
  void ChangeAssist(const AssistBuffStatusBarMessage& message);
  void EnterCloseUp(const EnterVadovCameraMessage&) { IsInCloseUp = true; }
  void LeaveCloseUp(const ExitVadovCameraMessage&) { IsInCloseUp = false; }
  CharacterStatusBarViewModel* BarOf(const Engine::Ref<ISceneObject>& fighter) const;  // null: the fighter has none

  FighterTags<CharacterStatusBarViewModel> _bars;
  Engine::Ref<BossStatusBarViewModel> _bossStatusBar;
  Engine::Ref<ISceneObject> _boss;  // the fighter that `_bossStatusBar` shows
  Engine::Ref<CharacterHealthBarSetup> _healthBarSetup;
  DESCRIBED(VadovStatusBarViewModel)
};

}  // namespace Quib
