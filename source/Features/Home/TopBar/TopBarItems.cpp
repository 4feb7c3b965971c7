#include "source/Features/Home/TopBar/TopBarItems.h"

#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

DESCRIBE(TopBarItemsConfig, void, States, ItemsToActivate);
DESCRIBE(StateTransition, void, EvaluateOld, Old, EvaluateCurrent, Current, EvaluateLayer, InvertLayerEvaluation, Layer,
         EvaluateIfCurrentStateContains, CurrentStatesContains);

bool TopBarItemsConfig::IsAtAny() const { return UIManagerUtils::IsAtOneOfTheseStates(_names.Of(States)); }

bool StateTransition::Evaluate(const std::string& previous, const std::string& next, int32_t layer) const {
  return (!EvaluateOld || previous == Old) && (!EvaluateCurrent || next == Current) &&
         (!EvaluateLayer || (layer == Layer) != InvertLayerEvaluation) &&
         (!EvaluateIfCurrentStateContains || UIManagerUtils::IsAtUIState(CurrentStatesContains));
}

}  // namespace Quib
