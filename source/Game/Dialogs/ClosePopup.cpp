#include "source/Game/Dialogs/ClosePopup.h"

#include "framework/UI/UIManager.h"
#include "framework/UI/ViewConfiguration.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

void ClosePopup(const Engine::Component& part) {
  const auto view = part.Owner().FindAbove<Morvent::ViewConfiguration>();
  if (!view) return;
  for (const std::string& state : view->ShowOnStateList()) {
    if (UIManagerUtils::IsAtUIState(state)) {
      Morvent::UIManager::Instance().DisableLayer(UIManagerUtils::IsAtOnLayer(state));
    }
  }
}

}  // namespace Quib
