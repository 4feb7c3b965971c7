#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

// An event that favours the character on the screen.
struct FeaturedEventElementContext {
  std::string AssetPath;  // the tag whose icon stands for the event; "": none
  std::string LocalizedDescription;
  bool operator==(const FeaturedEventElementContext&) const = default;
};

class CharacterStatsFeaturedEventElementViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Description, Icon;
  PropertyBinding<bool> ShowIcon;
  void SetData(const Engine::Any& data) override;
  DESCRIBED(CharacterStatsFeaturedEventElementViewModel)
};

// The popup that lists all events that favour the character.
class CharacterStatsFeaturedToonPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<FeaturedEventElementContext>> FeaturedList;
  void SetData(const Engine::Any& data) override;
  void ClosePopup() { Quib::ClosePopup(*this); }
  DESCRIBED(CharacterStatsFeaturedToonPopupViewModel)
};

}  // namespace Quib
