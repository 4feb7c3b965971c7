#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

// Asks a player who lacks money or tickets whether to go to the store.
class InsufficientPopupViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Title, Message, YesButtonText, NoButtonText;
  PropertyBinding<Engine::Ref<Engine::Sprite>> Icon;
  PropertyBinding<bool> IsGems;

  void OnShow() override;
  void YesButton();
  void NoButton();

 private:
  void SetPopupInfo();

  Engine::Ref<Engine::Sprite> _gemsIcon, _normalTicketsIcon, _goldenTicketsIcon, _goldIcon;
  bool _ignoreClick = false;  // the player has already answered
  DESCRIBED(InsufficientPopupViewModel)
};

}  // namespace Quib
