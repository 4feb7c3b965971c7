#include "framework/UI/DisableLayerComponent.h"

#include "framework/UI/UIManager.h"

namespace Morvent {

DESCRIBE(DisableLayerComponent, Engine::Component, _layer, _disableLayerBehaviour, _delayTime, _unscaledTime,
         DisableLayer);

void DisableLayerComponent::HandleEnable() {
  if (IsBehaviourEnabled(EDisableLayerBehaviour::DisableLayerOnEnable)) DisableLayer();
}

void DisableLayerComponent::HandleClick(Engine::PointerEvent& event) {
  if (IsTapAllowed && !IsTapAllowed()) return;
  if (event.Button == 0 && IsBehaviourEnabled(EDisableLayerBehaviour::DisableLayerOnClick)) DisableLayer();
}

void DisableLayerComponent::DisableLayer() {
  if (_delayTime > 0) {
    StartRoutine(DisableLayerLater());
  } else {
    UIManager::Instance().DisableLayer(_layer);
  }
}

Engine::Routine DisableLayerComponent::DisableLayerLater() {
  co_await (_unscaledTime ? Engine::RealSeconds(_delayTime) : Engine::Seconds(_delayTime));
  UIManager::Instance().DisableLayer(_layer);
}

}  // namespace Morvent
