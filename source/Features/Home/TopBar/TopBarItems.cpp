#include "source/Features/Home/TopBar/TopBarItems.h"

#include <algorithm>

#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

DESCRIBE(TopBarItemsConfig, void, States, ItemsToActivate);
DESCRIBE(StateTransition, void, EvaluateOld, Old, EvaluateCurrent, Current, EvaluateLayer, InvertLayerEvaluation, Layer,
         EvaluateIfCurrentStateContains, CurrentStatesContains);

bool TopBarItemsConfig::ContainsAny(const std::vector<std::string>& states) const {
  const auto& names = _names.Of(States);
  return std::ranges::any_of(states, [&](const std::string& state) { return std::ranges::count(names, state) > 0; });
}

bool StateTransition::Evaluate(const std::string& previous, const std::string& next, int32_t layer) const {
  return (!EvaluateOld || previous == Old) && (!EvaluateCurrent || next == Current) &&
         (!EvaluateLayer || (layer == Layer) != InvertLayerEvaluation) &&
         (!EvaluateIfCurrentStateContains || UIManagerUtils::IsAtUIState(CurrentStatesContains));
}

}  // namespace Quib
