#include "source/Game/Screens/UINavigationStrategy.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UILayerConstants.h"

namespace Quib {

void DefaultNavigationStrategy::OnElementClick(const std::string& uiState, const Engine::Any& context,
                                               const Engine::Any&) {
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
  Morvent::UIManager::Instance().ChangeState(uiState, context);
}

}  // namespace Quib
