#include "source/Game/Analytics/BaseAnalyticsController.h"

#include "framework/UI/UIManager.h"

namespace Quib {

void BaseAnalyticsController::SubscribeOnBeforeViewStateChange() {
  _previousState.clear();
  auto& changes = Morvent::UIManager::Instance().OnBeforeViewStateChange;
  changes.Remove(Engine::Bind<&BaseAnalyticsController::OnBeforeViewStateChange>(this));
  changes.Add(Engine::Bind<&BaseAnalyticsController::OnBeforeViewStateChange>(this));
}

void BaseAnalyticsController::OnBeforeViewStateChange(const std::string& oldState, const std::string& newState, int32_t,
                                                      const Engine::Any&) {
  if (_screen.empty() || newState == _screen) _previousState = oldState;
}

}  // namespace Quib
