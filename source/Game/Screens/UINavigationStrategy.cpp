#include "source/Game/Screens/UINavigationStrategy.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

void DefaultNavigationStrategy::OnElementClick(const std::string& uiState, const Engine::Any& context,
                                               const Engine::Any&) {
  UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
  UIManager::Instance().ChangeState(uiState, context);
}

// Popups may lie one over another. On the way back all of them open again, the uppermost with `previousContext`.
void ReturnablePopupNavigationStrategy::OnElementClick(const std::string& uiState, const Engine::Any& context,
                                                       const Engine::Any& previousContext) {
  static constexpr int32_t layers[] = {UILayerConstants::LAYER_ONE, UILayerConstants::LAYER_TWO};
  std::vector<std::pair<std::string, Engine::Any>> popups;
  for (const int32_t layer : layers) {
    const std::string popup = UIManagerUtils::GetActiveStateOnLayer(layer);
    if (!popup.empty()) popups.emplace_back(popup, UIManagerUtils::GetContextForState(popup));
  }
  if (!popups.empty()) popups.back().second = previousContext;
  const auto reopen = [popups](const BackButtonStateSnapshot& screen) {
    BackButtonStateSnapshot::ChangeToState(screen);
    for (const auto& [popup, shown] : popups) UIManager::Instance().ChangeState(popup, shown);
  };
  if (!popups.empty()) The<BackButtonFacade>()->SetCurrentSnapshotChangeStateHandler(reopen);
  UIManager::Instance().ChangeState(uiState, context);
  for (const int32_t layer : layers) UIManager::Instance().DisableLayer(layer, previousContext);
}

}  // namespace Quib
