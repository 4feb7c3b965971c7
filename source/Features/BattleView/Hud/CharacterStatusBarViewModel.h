#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct AddStatusBarMessage;

// The bar over a fighter: his health, how soon it is his turn, what he is good for.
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

  virtual void Setup(const AddStatusBarMessage& fighter, const Engine::Gradient& hpGradient);
  void ClearStatusBar();

  // A living fighter's health never looks like none, if least holds.
  virtual void UpdateHealthValue(int32_t current, int32_t max, bool instant, bool hasLeast);
  void UpdateSpeedValue(float from, float to, float seconds);  // from 0 to 1
  void UpdateSpeedValue(float to, float seconds);              // from where it stands
  void PingActionTimerBar();
  void UpdateVisibility(bool visible) { IsVisible = visible; }

  // By controls and clips of the bar.
  void EnableBar() { UpdateVisibility(true); }
  void DisableBar() { UpdateVisibility(false); }

 protected:
  // What one step of the health's animation shows: it may lie between two numbers.
  virtual void ShowHealth(float health);
  virtual float HpLerpSpeed(int32_t) const { return _hpLerpSpeed; }  // of a change by so much, in changes a second
  void SetHealthBarValue(float fill, Engine::Color color, int32_t health);

  std::string _characterId;  // in the catalogue
  int32_t MaxHp = 0, TargetHpValue = 0, CurrentShownHpValue = 0;

 private:
  Engine::Routine AnimateHp();
  Engine::Routine AnimateSpeed(float speed);
  void SetSpeedBarValue(float value);

  float _hpLerpSpeed = 1;
  Engine::Gradient _hpGradient;
  float _currentSpeed = 0, _targetSpeed = 0;  // shown, and where it goes
  Engine::RoutineHandle _hpAnimation, _speedAnimation;
  DESCRIBED(CharacterStatusBarViewModel)
};

}  // namespace Quib
