#pragma once

#include "engine/ui/Controls.h"
#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// Calls a view model's operation when its object is tapped.
class ClickBinding : public CommandBinding, public Engine::IClickHandler {
 public:
  Engine::AuthoredEvent<> OnClick;  // before the command

  void HandleClick(Engine::PointerEvent& event) final { OnPointerClick(event); }
  virtual void OnPointerClick(const Engine::PointerEvent& eventData);
  void ForceClick();  // without the checks that a tap must pass

 protected:
  bool _clickAvailable = false;  // the last click counted

 private:
  bool Accepts(const Engine::PointerEvent& eventData) const;

  bool _ignoreIfPointerMoved = false;
  bool _ignoreCheckSpam = false;  // counts right after another tap or a new screen, too
  bool _notifyCheckSpam = true;   // what is tapped right after it doesn't count
  DESCRIBED(ClickBinding)
};

}  // namespace Quib
