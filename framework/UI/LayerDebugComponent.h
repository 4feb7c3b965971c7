#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "framework/UI/StateDebugComponent.h"

namespace Morvent {

// A row of the debug overlay for UI states: a layer, a button that clears it, and one button for each of its states.
class LayerDebugComponent : public Engine::Component {
 public:
  // enabledIndex: index of the active state; -1: none
  void Config(int32_t layer, const std::string& title, const std::vector<std::string>& stateList, int32_t enabledIndex);
  void ClearStates();

  void HandleCreation() override;

 private:
  ChangeStateDebugComponent& ButtonFor(const std::string& state);

  Engine::Ref<Engine::Label> _titleText;
  Engine::AuthoredEvent<const std::string&> _onTitleChange;
  Engine::Ref<DisableLayerDebugComponent> _disableLayerDebugComponent;
  Engine::Ref<ChangeStateDebugComponent> _changeStateDebugComponent;  // copied for each state
  std::unordered_map<std::string, Engine::Ref<ChangeStateDebugComponent>> _changeStateComponentMap;
  DESCRIBED(LayerDebugComponent)
};

}  // namespace Morvent
