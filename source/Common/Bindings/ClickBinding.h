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
  bool BelongsToCountedTap() const;

  bool _ignoreIfPointerMoved = false;
  bool _ignoreCheckSpam = false;  // right after another tap too
  bool _notifyCheckSpam = true;   // no other tap right after this one
  DESCRIBED(ClickBinding)
};

}  // namespace Quib
