#include "source/Business/UI/Navigation/UINavigationStrategy.h"

#include "framework/UI/UIManager.h"
#include "source/Business/UI/Core/UILayerConstants.h"

namespace Quib {

void DefaultNavigationStrategy::OnElementClick(const std::string& uiState, const Engine::Any& context,
                                               const Engine::Any&) {
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
  Morvent::UIManager::Instance().ChangeState(uiState, context);
}

}  // namespace Quib
