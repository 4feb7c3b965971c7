#pragma once

#include <string>
#include <vector>

#include "engine/ui/Controls.h"

namespace Morvent {

// On a button or toggle: enters a UI state, or the last one shown of those that it also stands for, as a tab does for
// its pages. It can follow the states that others enter.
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
  bool _dispatchClick = false;     // clicks its object whenever one of its states comes
  bool _dispatchOnEnable = false;  // enters its state when switched on
  bool _forceStateSync = false;    // its toggle is on while its state shows, and off else

  std::string _lastState;
  Engine::Any _lastContext;
  std::string _shownState;  // the state whose coming has made the component click itself; empty at all other times
  Engine::Ref<Engine::Toggle> _toggle;
  Engine::Ref<Engine::Button> _button;
  DESCRIBED(ChangeStateComponent)
};

}  // namespace Morvent
