#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"

namespace Quib {

class BuffPool;

// A buff and how much of its next level is paid. It follows the members' donations.
class BuffBarViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Progress, BuffLevel;  // "100/200", "1/5"
  PropertyBinding<float> BarProgress;
  PropertyBinding<BuffPaletteLoadData> BuffPalette;
  PropertyBinding<bool> ShowUpgradeButton;  // there is a higher level

  void OnShow() override;
  void OnHide() override;

 protected:
  void Show(std::shared_ptr<BuffPool> pool, bool isExhausted);
  virtual void Draw();

  std::shared_ptr<BuffPool> _pool;

 private:
  void HandleContribution(const std::string&, bool) { Draw(); }
  void Leave();

  bool _isExhausted = false;
  DESCRIBED(BuffBarViewModel)
};

}  // namespace Quib
