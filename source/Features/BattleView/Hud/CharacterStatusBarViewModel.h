#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/BuffData.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

struct AddStatusBarMessage;

// The bar over a fighter: his health, how soon it is his turn, what he is good for, and what helps or hinders him.
class CharacterStatusBarViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsEnemy, IsVisible;
  PropertyBinding<std::string> ArchetypeElementTag;  // "": none is shown
  PropertyBinding<Engine::Color> HealthColor;
  PropertyBinding<float> HealthFill;
  PropertyBinding<std::string> HealthText;
  PropertyBinding<bool> SpeedPing;  // false, then true: a turn begins
  PropertyBinding<Engine::Vector3> SpeedScale;
  PropertyBinding<std::string> TutorialMarkerName;
  using BuffList = std::vector<std::shared_ptr<BuffData>>;
  PropertyBinding<BuffList> BuffsData, SideBuffsData;  // above the bar, and beside those

  virtual void Setup(const AddStatusBarMessage& fighter, const Engine::Gradient& hpGradient);
  virtual void ClearStatusBar();

  void ChangeBuff(PropertyBinding<BuffList>& row, const BuffData& buff, int32_t change);  // one of the two rows
  void PingStatusEffect(Battle::EStatusEffectType type);

  // A living fighter's health never looks like none, if least holds.
  virtual void UpdateHealthValue(int32_t current, int32_t max, bool instant, bool hasLeast);
  void UpdateSpeedValue(float from, float to, float seconds);  // from 0 to 1
  void UpdateSpeedValue(float to, float seconds);              // from where it stands
  void PingActionTimerBar();
  void UpdateVisibility(bool visible) { IsVisible = visible; }

  // By controls and clips of the bar.
  void EnableBar() { UpdateVisibility(true); }
  void DisableBar() { UpdateVisibility(false); }
  void OnHoldTopStatusBar() { ShowTooltip(BuffsData); }
  void OnHoldSideStatusBar() { ShowTooltip(SideBuffsData); }
  void OnReleaseStatusBar();

 protected:
  // What one step of the health's animation shows: it may lie between two numbers.
  virtual void ShowHealth(float health);
  virtual float HpLerpSpeed(int32_t) const { return _hpLerpSpeed; }  // of a change by so much, in changes a second
  void SetHealthBarValue(float fill, Engine::Color color, int32_t health);

  std::string _characterId;  // in the catalogue
  int32_t MaxHp = 0, TargetHpValue = 0, CurrentShownHpValue = 0;

 private:
  void FixBuffTooltipPivot();
  void ShowTooltip(const BuffList& buffs);
  Engine::Routine AnimateHp();
  Engine::Routine AnimateSpeed(float speed);
  void SetSpeedBarValue(float value);

  Engine::Ref<Engine::UiRect> BuffTooltipPivot;  // beside it the tooltip opens; none: beside the bar
  bool UseBuffTooltipFix = true;                 // it is authored for the player's side, and mirrored on the other
  std::vector<Battle::EStatusEffectType> _ignoredStatusEffects;  // no icons for them
  float _hpLerpSpeed = 1;
  Engine::Gradient _hpGradient;
  float _currentSpeed = 0, _targetSpeed = 0;  // shown, and where it goes
  Engine::RoutineHandle _hpAnimation, _speedAnimation;
  DESCRIBED(CharacterStatusBarViewModel)
};

}  // namespace Quib
