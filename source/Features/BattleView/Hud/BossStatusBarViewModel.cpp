#include "source/Features/BattleView/Hud/BossStatusBarViewModel.h"

#include "source/Common/Util/ColorHelper.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StatusBarMessages.h"

namespace Quib {

DESCRIBE(BossStatusBarViewModel, CharacterStatusBarViewModel, BackHealthColor, _vadovBossAvatarViewModel);

static std::vector<Engine::Color> ReadColors() {
  std::vector<Engine::Color> colors;
  const auto root = MaestroSceneObject::Instance();
  if (const auto* stage = root ? dynamic_cast<const IBossStageInfo*>(root->Stage.get()) : nullptr) {
    for (const std::string& color : stage->GetBossHpColors()) colors.push_back(ColorHelper::FromHex(color));
  }
  if (colors.empty()) colors.push_back(ColorHelper::FromHex("1FC91F"));
  return colors;
}

void BossStatusBarViewModel::Setup(const AddStatusBarMessage& fighter, const Engine::Gradient& hpGradient) {
  CharacterStatusBarViewModel::Setup(fighter, hpGradient);
  _colors = ReadColors();
  ShowPart(_vadovBossAvatarViewModel, fighter.VadovCharacter);
}

void BossStatusBarViewModel::ClearStatusBar() {
  CharacterStatusBarViewModel::ClearStatusBar();
  ShowPart(_vadovBossAvatarViewModel, {});
}

void BossStatusBarViewModel::UpdateHealthValue(int32_t current, int32_t max, bool, bool hasLeast) {
  CharacterStatusBarViewModel::UpdateHealthValue(current, max, /*instant=*/false, hasLeast);
}

float BossStatusBarViewModel::HpLerpSpeed(int32_t change) const {
  static constexpr float secondsForEachColor = 2;
  return Segment() / (secondsForEachColor * float(std::max(change, 1)));
}

void BossStatusBarViewModel::ShowHealth(double health) {
  const auto left = int32_t(health);
  const int32_t colors = left > 0 && MaxHp > 0 ? int32_t(std::ceil(float(left) / Segment())) : 0;  // not emptied yet
  const size_t front = size_t(std::clamp(colors, 1, int32_t(_colors.size()))) - 1;
  BackHealthColor = front > 0 ? _colors[front - 1] : Engine::Color(0, 0, 0, 0);
  SetHealthBarValue(colors > 0 ? float(left) / Segment() - float(front) : 0, _colors[front], left);
}

}  // namespace Quib
