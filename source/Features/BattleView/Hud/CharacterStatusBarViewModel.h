#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/BuffData.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

struct AddStatusBarMessage;

// The bar over a fighter: health, action timer, archetype and buffs.
class CharacterStatusBarViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsEnemy, IsVisible;
  PropertyBinding<std::string> ArchetypeElementTag;  // empty: no icon
  PropertyBinding<Engine::Color> HealthColor;
  PropertyBinding<float> HealthFill;
  PropertyBinding<std::string> HealthText;
  PropertyBinding<bool> SpeedPing;  // turns from false to true when a turn begins
  PropertyBinding<Engine::Vector3> SpeedScale;
  PropertyBinding<std::string> TutorialMarkerName;
  using BuffList = std::vector<std::shared_ptr<BuffData>>;
  PropertyBinding<BuffList> BuffsData, SideBuffsData;  // in the row above the bar, and in the one beside it

  virtual void Setup(const AddStatusBarMessage& fighter, const Engine::Gradient& hpGradient);
  virtual void ClearStatusBar();

  void ChangeBuff(PropertyBinding<BuffList>& row, const BuffData& buff, int32_t change);  // `row`: one of the two above
  void PingStatusEffect(Battle::EStatusEffectType type);

  // With `hasLeast`, the bar of a living fighter never looks empty after an `instant` change.
  virtual void UpdateHealthValue(int32_t current, int32_t max, bool instant, bool hasLeast);
  void UpdateSpeedValue(float from, float to, float seconds);  // from 0 to 1
  void UpdateSpeedValue(float to, float seconds);              // from the value that the bar shows now
  void PingActionTimerBar();
  void UpdateVisibility(bool visible) { IsVisible = visible; }

  // Called by the bar's controls and clips.
  void EnableBar() { UpdateVisibility(true); }
  void DisableBar() { UpdateVisibility(false); }
  void OnHoldTopStatusBar() { ShowTooltip(BuffsData); }
  void OnHoldSideStatusBar() { ShowTooltip(SideBuffsData); }
  void OnReleaseStatusBar();

 protected:
  // During an animation, the value may lie between two whole numbers.
  virtual void ShowHealth(double health);
  // The speed of the bar's animation for a change of this size.
  virtual float HpLerpSpeed(int32_t) const { return _hpLerpSpeed; }
  void SetHealthBarValue(float fill, Engine::Color color, int32_t health);

  std::string _characterId;  // its id in the catalogue
  int32_t MaxHp = 0, TargetHpValue = 0, CurrentShownHpValue = 0;

 private:
  void FixBuffTooltipPivot();
  void ShowTooltip(const BuffList& buffs);
  Engine::Routine AnimateHp();
  Engine::Routine AnimateSpeed(float speed);
  void SetSpeedBarValue(float value);

  Engine::Ref<Engine::UiRect> BuffTooltipPivot;  // the tooltip opens beside it; null: beside the bar
  bool UseBuffTooltipFix = true;  // the pivot is authored for the player's side, and mirrored on the other
  std::vector<Battle::EStatusEffectType> _ignoredStatusEffects;  // no icons for them
  float _hpLerpSpeed = 1;
  Engine::Gradient _hpGradient;
  float _currentSpeed = 0, _targetSpeed = 0;  // the bar shows the first value and moves towards the second
  Engine::RoutineHandle _hpAnimation, _speedAnimation;
  DESCRIBED(CharacterStatusBarViewModel)
};

}  // namespace Quib
