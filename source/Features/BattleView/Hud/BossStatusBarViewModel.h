#pragma once

#include "source/Features/BattleView/Hud/CharacterStatusBarViewModel.h"

namespace Quib {

// The boss has one long bar, which is emptied several times: once for each colour that his stage has for it.
class BossStatusBarViewModel : public CharacterStatusBarViewModel {
 public:
  PropertyBinding<Engine::Color> BackHealthColor;  // of the next one, which shows behind

  void Setup(const AddStatusBarMessage& fighter, const Engine::Gradient& hpGradient) override;
  void ClearStatusBar() override;
  void UpdateHealthValue(int32_t current, int32_t max, bool instant, bool hasLeast) override;  // never at once

 protected:
  void ShowHealth(float health) override;
  float HpLerpSpeed(int32_t change) const override;

 private:
  float Segment() const { return float(MaxHp) / float(_colors.size()); }

  Engine::Ref<ViewModel> _vadovBossAvatarViewModel;  // his portrait; may be missing
  std::vector<Engine::Color> _colors;                // the lowest first; at least one
  DESCRIBED(BossStatusBarViewModel)
};

}  // namespace Quib
