#pragma once

#include "source/Common/Bindings/BgColorSet.h"
#include "source/Features/StatBoosts/Table/StatBoostPart.h"

namespace Quib {

// The tabs above the table. Each has its own background.
class StatBoostTabsViewModel : public StatBoostPart {
 public:
  PropertyBinding<bool> IsStatBoostV1FeatureAvailable, IsStatBoostV2FeatureAvailable;
  PropertyBinding<bool> TabV1Selected, TabV2Selected;
  PropertyBinding<bool> ShowV1Badge, ShowV2Badge;  // never on the open tab

  void OnShow() override;
  void OnTabV1Click();
  void OnTabV2Click();

 protected:
  void Draw() override;

 private:
  void Enter(EStatBoostTabType tabType);

  BgColorSet _v1Colors{{0.714f, 0.314f, 0.02f}, {0.976f, 0.761f, 0.259f}, {0.537f, 0.235f, 0.02f}},
      _v2Colors{{0, 0.133f, 0.322f}, {0.247f, 0.6f, 0.937f}, {0.078f, 0.29f, 0.588f}};
  DESCRIBED(StatBoostTabsViewModel)
};

}  // namespace Quib
