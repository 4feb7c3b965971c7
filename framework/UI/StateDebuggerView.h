#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "framework/UI/BaseView.h"
#include "framework/UI/LayerDebugComponent.h"

namespace Morvent {

class StateDebuggerView;

// Refills the overlay after every change of state while it is visible.
class StateDebuggerController : public BaseController {
 public:
  StateDebuggerController();
  void OnShow(AbstractView& view) override;  // also fills a view whose scene was loaded after the change of state
  void OnHide(AbstractView& view) override;
  void DisableController() override;
  void RegisterView(AbstractView& pView) override;

  void ShowMe();
  void HideMe();
  void PopulateView();
  void ClearView();
  static std::vector<std::string> PossibleStates(int32_t layer,
                                                 const Engine::OrderedMap<std::string, int32_t>& possibleStateMap);

 private:
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);
};

// A debug overlay that lists every layer with its states, as buttons that enter them.
class StateDebuggerView : public BaseView<StateDebuggerController> {
 public:
  void ShowDebug();
  void HideDebug();
  void CreateLayer(int32_t layer, const std::string& layerTitle, const std::vector<std::string>& stateList,
                   int32_t enabledIndex);
  void ClearLayers();

  void HandleCreation() override;

 private:
  Engine::Ref<LayerDebugComponent> _layerDebugComponent;  // copied for each layer
  std::unordered_map<int32_t, Engine::Ref<LayerDebugComponent>> _layerTemplateMap;
  DESCRIBED(StateDebuggerView)
};

}  // namespace Morvent
