#pragma once

#include <string>
#include <vector>

#include "framework/UI/StateNames.h"
#include "source/Features/Home/TopBar/TopBarPreviewFacade.h"

namespace Quib {

// The places that the bar has in some states.
struct TopBarItemsConfig {
  std::string States;  // "HOME, SHOP"
  std::vector<ECurrencyType> ItemsToActivate;

  bool ContainsAny(const std::vector<std::string>& states) const;
  RECORD(TopBarItemsConfig)

  Morvent::StateNames _names;
};

// A change of state during which the bar stays as it is. Only what an `Evaluate…` asks for matters; without any all fit.
struct StateTransition {
  bool EvaluateOld = false, EvaluateCurrent = false, EvaluateLayer = false, InvertLayerEvaluation = false,
       EvaluateIfCurrentStateContains = false;
  std::string Old, Current, CurrentStatesContains;
  int32_t Layer = 0;

  bool Evaluate(const std::string& previous, const std::string& next, int32_t layer) const;
  RECORD(StateTransition)
};

}  // namespace Quib
