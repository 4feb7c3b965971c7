#pragma once

#include <string>
#include <vector>

#include "engine/ui/Controls.h"

namespace Morvent {

// Added to a button or toggle: a click enters its UI state, or the last active one of several, such as the pages of a
// tab. It can also follow state changes made elsewhere.
class ChangeStateComponent : public Engine::Component, public Engine::IClickHandler, public Engine::ISubmitHandler {
 public:
  void HandleClick(Engine::PointerEvent& event) override;
  void HandleSubmit(Engine::PointerEvent&) override { Execute(); }
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleFrame() override;
  virtual void Execute();

 private:
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);
  void ClickItself(const std::string& shownState);

  std::string _state;
  std::vector<std::string> _possibleStateList;
  bool _dispatchClick = false;     // clicks its own object whenever one of its states becomes active
  bool _dispatchOnEnable = false;  // enters its state when enabled
  bool _forceStateSync = false;    // keeps its toggle on exactly while its state is active; the toggle needs a group

  std::string _lastState;
  Engine::Any _lastContext;
  std::string _shownState;  // the state for which the component is clicking itself; otherwise empty
  Engine::Ref<Engine::Toggle> _toggle;
  Engine::Ref<Engine::Button> _button;
  DESCRIBED(ChangeStateComponent)
};

}  // namespace Morvent
