#pragma once

#include <string>
#include <vector>

#include "framework/UI/StateNames.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

// The counters that the top bar shows in some UI states.
struct TopBarItemsConfig {
  std::string States;  // "HOME, SHOP"
  std::vector<ECurrencyType> ItemsToActivate;

  bool IsAtAny() const;  // of its states
  RECORD(TopBarItemsConfig)

  Morvent::StateNames _names;
};

// A change of UI state that leaves the top bar as it is. Only the fields with an `Evaluate…` flag are compared; without
// any, all changes match.
struct StateTransition {
  bool EvaluateOld = false, EvaluateCurrent = false, EvaluateLayer = false, InvertLayerEvaluation = false,
       EvaluateIfCurrentStateContains = false;
  std::string Old, Current, CurrentStatesContains;
  int32_t Layer = 0;

  bool Evaluate(const std::string& previous, const std::string& next, int32_t layer) const;
  RECORD(StateTransition)
};

}  // namespace Quib
