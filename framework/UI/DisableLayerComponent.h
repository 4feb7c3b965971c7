#pragma once

#include "engine/ui/Pointer.h"

namespace Morvent {

ENUM(EDisableLayerBehaviour, DisableLayerOnClick = 1, DisableLayerOnEnable = 2);
FLAGS(EDisableLayerBehaviour)

// Closes a layer of the interface when clicked or activated.
class DisableLayerComponent : public Engine::Component, public Engine::IClickHandler {
 public:
  int32_t Layer() const { return _layer; }
  void SetLayer(int32_t layer) { _layer = layer; }
  EDisableLayerBehaviour DisableLayerBehavour() const { return _disableLayerBehaviour; }
  void SetDisableLayerBehavour(EDisableLayerBehaviour behaviour) { _disableLayerBehaviour = behaviour; }
  float DelayTime() const { return _delayTime; }
  void SetDelayTime(float seconds) { _delayTime = seconds; }
  bool IsBehaviourEnabled(EDisableLayerBehaviour flag) const { return (_disableLayerBehaviour & flag) == flag; }

  // Lets the game ignore taps that follow each other too quickly: returns whether a tap counts now.
  static inline bool (*IsTapAllowed)() = nullptr;

  void DisableLayer();

  void HandleEnable() override;
  void HandleClick(Engine::PointerEvent& event) override;

 private:
  Engine::Routine DisableLayerLater();

  int32_t _layer = 0;
  EDisableLayerBehaviour _disableLayerBehaviour = EDisableLayerBehaviour::DisableLayerOnClick;
  float _delayTime = 0;
  bool _unscaledTime = false;
  DESCRIBED(DisableLayerComponent)
};

}  // namespace Morvent
