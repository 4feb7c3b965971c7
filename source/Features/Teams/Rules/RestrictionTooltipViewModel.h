#pragma once

#include "engine/ui/UiRect.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct ShowCharacterSelectionTooltipMessage;

// A balloon above a character who can't be chosen. It says why, until the player touches the screen.
class RestrictionTooltipViewModel : public ViewModel {
 public:
  PropertyBinding<bool> DisplayTooltip;
  PropertyBinding<std::string> Description;
  PropertyBinding<Engine::Vector3> Position;  // the character's position in the world
  PropertyBinding<bool> TapAndHoldForDetailsTextEnabled;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;

 private:
  void Explain(const ShowCharacterSelectionTooltipMessage& message);
  void Close();

  Engine::Ref<Engine::UiRect> _balloon, _area;  // the balloon is kept inside the area
  DESCRIBED(RestrictionTooltipViewModel)
};

}  // namespace Quib
