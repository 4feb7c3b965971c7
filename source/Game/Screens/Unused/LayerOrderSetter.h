#pragma once

#include <string>
#include <vector>

#include "engine/ui/Controls.h"

namespace Quib {

// Raises its object above others while one UI state is shown, and can disable its buttons and other objects then. Does
// nothing during the tutorial.
class LayerOrderSetter : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  struct LiftedCanvas {  // a canvas with its values from before it was lifted
    Engine::Ref<Engine::Canvas> Canvas;
    int32_t SortingOrder;
    bool OverrideSorting;
  };
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  bool IsStateShown() const;
  void Lift();
  void Lower();
  void ChangeActiveAndInteractableState(bool active);

  std::string _uiState;
  int32_t _layerOrder = 0;  // added to the order of each canvas
  bool _disableInteractivity = false;
  std::vector<Engine::Ref<Engine::SceneObject>> _objectsToDisable;
  std::vector<LiftedCanvas> _canvasInChildren;
  bool _pushedCanvas = false;
  DESCRIBED(LayerOrderSetter)
};

}  // namespace Quib
