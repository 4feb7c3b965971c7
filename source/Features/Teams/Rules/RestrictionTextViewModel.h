#pragma once

#include "source/Common/ViewModels/SimpleTextViewModel.h"

namespace Quib {

// One line of the stage's rules. It fades when the team has no more room for the characters that the rule demands.
class RestrictionTextViewModel : public SimpleTextViewModel {
 public:
  PropertyBinding<float> CanvasGroupAlpha;

  void SetData(const Engine::Any& data) override;  // a GISlotRuleLocalization; anything else is ignored
  void OnShow() override;
  void OnHide() override;

 private:
  void UpdateAlpha();
  static Engine::Routine ReportShown();

  float _enabledAlpha = 1, _disabledAlpha = 0.5f;
  std::vector<std::string> _relatedRules;  // empty: the line never fades
  DESCRIBED(RestrictionTextViewModel)
};

}  // namespace Quib
