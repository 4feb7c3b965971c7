#include "source/Features/AllianceWars/Buffs/BuffBarViewModel.h"

#include "source/Features/AllianceWars/Models/BuffPool.h"

namespace Quib {

DESCRIBE(BuffBarViewModel, InitializableViewModel, Progress, BuffLevel, BarProgress, BuffPalette, ShowUpgradeButton);

void BuffBarViewModel::Show(std::shared_ptr<BuffPool> pool, bool isExhausted) {
  Leave();
  _pool = std::move(pool);
  _isExhausted = isExhausted;
  if (!_pool) return;
  _pool->OnBuffContributionChanged.Add(Engine::Bind<&BuffBarViewModel::HandleContribution>(this));
  Draw();
}
void BuffBarViewModel::Leave() {
  if (_pool) _pool->OnBuffContributionChanged.Remove(Engine::Bind<&BuffBarViewModel::HandleContribution>(this));
}

void BuffBarViewModel::OnShow() {
  InitializableViewModel::OnShow();
  Show(_pool, _isExhausted);
}
void BuffBarViewModel::OnHide() {
  InitializableViewModel::OnHide();
  Leave();
}

void BuffBarViewModel::Draw() {
  const BuffUpgradeStatus step = _pool->GetBuffUpgradeStatus();
  Progress = step.Text();
  BarProgress = step.Share();
  BuffLevel = _pool->LevelText();
  BuffPalette = BuffPaletteLoadData{_pool->BuffMap->BuffPaletteId, _isExhausted};
  ShowUpgradeButton = !_pool->IsAtMaximumBuff();
}

}  // namespace Quib
