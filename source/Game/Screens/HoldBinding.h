#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/ui/Pointer.h"
#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

class ClickBinding;

// Settings that several holds share.
class HoldBindingDataProvider : public Engine::DataAsset {
 public:
  bool AlsoInvokeOnRelease = false;
  float HoldDuration = 0.6f;
  DESCRIBED(HoldBindingDataProvider)
};

// Runs its command when its object has been held down long enough. The release then doesn't count as a click. Does
// nothing while the tutorial plays a step.
class HoldBinding : public CommandBinding, public Engine::IDownHandler, public Engine::IUpHandler {
 public:
  bool AlsoInvokeOnRelease = false;
  float HoldTime = 1.2f;                                               // seconds
  Engine::Ref<Quib::HoldBindingDataProvider> HoldBindingDataProvider;  // if set, only its values count

  void HandleFrame() override;
  void HandleDisable() override;
  void HandlePause(bool isPaused) override;
  void HandleDown(Engine::PointerEvent& event) override;
  void HandleUp(Engine::PointerEvent& event) override;

 private:
  void Trigger();
  void Release();
  void BlockClicks();
  void AllowClicks();
  void HandleClickPassed();

  bool _holding = false;
  bool _triggered = false;     // the command has run for this press
  bool _isReleaseDue = false;  // the release after the command is still to come
  float _currentHoldTime = 0;
  std::vector<Engine::Ref<ClickBinding>> _clickBindings;  // disabled until the click that ends the press has passed
  DESCRIBED(HoldBinding)
};

}  // namespace Quib
