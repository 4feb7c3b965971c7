#pragma once

#include "source/Common/ViewModels/TextViewModels.h"

namespace Quib {

// One line of the rules for a team. It pales as soon as the team leaves no room for those whom it wants.
class RestrictionTextViewModel : public SimpleTextViewModel {
 public:
  PropertyBinding<float> CanvasGroupAlpha;

  void SetData(const Engine::Any& data) override;  // a GISlotRuleLocalization; anything else leaves the last one
  void OnShow() override;
  void OnHide() override;

 private:
  void UpdateAlpha();

  float _enabledAlpha = 1, _disabledAlpha = 0.5f;
  std::vector<std::string> _relatedRules;  // none: it never pales
  DESCRIBED(RestrictionTextViewModel)
};

}  // namespace Quib
