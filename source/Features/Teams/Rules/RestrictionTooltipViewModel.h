#pragma once

#include "engine/ui/UiRect.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct ShowCharacterSelectionTooltipMessage;

// The balloon above a character who can't be chosen: it says why, until the player touches anything.
class RestrictionTooltipViewModel : public ViewModel {
 public:
  PropertyBinding<bool> DisplayTooltip;
  PropertyBinding<std::string> Description;
  PropertyBinding<Engine::Vector3> Position;  // of the character, in the world
  PropertyBinding<bool> TapAndHoldForDetailsTextEnabled;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;

 private:
  void Explain(const ShowCharacterSelectionTooltipMessage& message);
  void Close();

  Engine::Ref<Engine::UiRect> _balloon, _area;  // the former stays inside the latter
  DESCRIBED(RestrictionTooltipViewModel)
};

}  // namespace Quib
