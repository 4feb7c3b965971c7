#include "framework/UI/LayerDebugComponent.h"

#include "engine/core/Log.h"

namespace Morvent {

DESCRIBE(LayerDebugComponent, Engine::Component, _titleText, _onTitleChange, _disableLayerDebugComponent,
         _changeStateDebugComponent);

void LayerDebugComponent::HandleCreation() {
  const char* missing = !_changeStateDebugComponent                          ? "State template not serialized"
                        : !_titleText && _onTitleChange.AuthoredCount() == 0 ? "Title not serialized"
                        : !_disableLayerDebugComponent                       ? "Disable template not serialized"
                                                                             : nullptr;
  if (missing) {
    Engine::Log::Error(missing, this);
    Engine::Destroy(this);
    return;
  }
  if (_titleText) _titleText->Owner().SetActive(true);
  _disableLayerDebugComponent->Owner().SetActive(true);
  _changeStateDebugComponent->Owner().SetActive(false);
}

void LayerDebugComponent::Config(int32_t layer, const std::string& title, const std::vector<std::string>& stateList,
                                 int32_t enabledIndex) {
  if (_titleText) _titleText->Text = title;
  _onTitleChange.Raise(title);
  _disableLayerDebugComponent->Owner().SetActive(true);
  _disableLayerDebugComponent->Config(layer, "Layer " + std::to_string(layer), enabledIndex < 0);
  for (int32_t i = 0; i < int32_t(stateList.size()); ++i) {
    const std::string& state = stateList[size_t(i)];
    ChangeStateDebugComponent& button = ButtonFor(state);
    button.Owner().SetActive(true);
    button.Config(state, state, i == enabledIndex);
  }
}

ChangeStateDebugComponent& LayerDebugComponent::ButtonFor(const std::string& state) {
  auto& button = _changeStateComponentMap[state];
  if (!button) button = Engine::Copy(_changeStateDebugComponent, _changeStateDebugComponent->Owner().Parent());
  return *button;
}

void LayerDebugComponent::ClearStates() {
  for (const auto& [state, button] : _changeStateComponentMap) {
    if (button) button->Owner().SetActive(false);
  }
}

}  // namespace Morvent
