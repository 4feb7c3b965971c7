#pragma once

#include "source/Features/BattleView/Hud/CharacterStatusBarViewModel.h"

namespace Quib {

// The long health bar of a boss. It must be emptied once for each of its colours.
class BossStatusBarViewModel : public CharacterStatusBarViewModel {
 public:
  PropertyBinding<Engine::Color> BackHealthColor;  // of the part behind the current one

  void Setup(const AddStatusBarMessage& fighter, const Engine::Gradient& hpGradient) override;
  void ClearStatusBar() override;
  // Always animated, even if `instant`.
  void UpdateHealthValue(int32_t current, int32_t max, bool instant, bool hasLeast) override;

 protected:
  void ShowHealth(double health) override;
  float HpLerpSpeed(int32_t change) const override;

 private:
  float Segment() const { return float(MaxHp) / float(_colors.size()); }

  Engine::Ref<ViewModel> _vadovBossAvatarViewModel;  // the boss's portrait; may be missing
  std::vector<Engine::Color> _colors;                // the lowest first; at least one
  DESCRIBED(BossStatusBarViewModel)
};

}  // namespace Quib
