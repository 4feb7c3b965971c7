/*
 * Binds the views below its object when the scene starts, and then, if asked, changes the UI state
 * in a routine.
 */
#include "source/Common/Components/UIBinder.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/ViewModels/QuibView.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(UIBinder, Engine::Component, UIState, ChangeUIState);

void UIBinder::HandleSceneStart() {
  for (QuibView* view : Owner().FindAllBelow<QuibView>(true)) view->BindManager();
  if (ChangeUIState) StartRoutine(OpenState());
}

Engine::Routine UIBinder::OpenState() {
  UIManager& manager = UIManager::Instance();
  // A state that is already current has its layer disabled first, and the change follows a frame
  // later. If no layer is found, that is only logged, and the change still follows.
  if (std::ranges::count(manager.CurrentStates(), UIState) > 0) {
    const auto layer = manager.PossibleStateMap.find(UIState);
    if (layer != manager.PossibleStateMap.end()) {
      manager.DisableLayer(layer->second);
    } else {
      QuibDebug::LogErrorFormat("[UIBinder] Could not find layer for UI state '{0}'", UIState);
    }
  }
  co_await Engine::NextFrame();
  manager.ChangeState(UIState);
}

}  // namespace Quib
