#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// The popup in which the player gives the team that is being edited a name and a badge.
class CustomizeTeamInfoPopupViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> CustomizeTeamName, CharacterCount;
  PropertyBinding<RecyclerContext> TeamIconsList;
  PropertyBinding<std::string> ChosenBadge;

  void Initialize() override;
  void OnShow() override;
  void UpdateCharacterCount(std::string teamName);  // called as the player types
  void OnConfirmButtonPressed();
  void OnCloseButtonPressed();

  // Consecutive blanks count as one; a name of blanks alone counts as 0.
  static int32_t CountCharacters(std::string_view name);

 private:
  static constexpr int32_t MAX_CHAR_COUNT = 32;
  void OnConfigChanged();
  DESCRIBED(CustomizeTeamInfoPopupViewModel)
};

// A badge to choose, by its name.
class CustomizeTeamIconViewModel : public ViewModelOf<std::string> {
 public:
  PropertyBinding<std::string> Icon;  // for a TeamBadgeBinding
  PropertyBinding<bool> IsSelectedIcon, IsTagIcon;

  void Initialize() override;
  void OnShow() override;
  void UpdateCurrentBadge();

 private:
  void UpdateSelectionState(const Engine::Any&);

  Engine::Ref<CustomizeTeamInfoPopupViewModel> _popup;
  DESCRIBED(CustomizeTeamIconViewModel)
};

}  // namespace Quib
