#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Teams/TeamTabsFacade.h"

namespace Quib {

// The tabs that lead to the characters and to the teams. They appear once the player may save teams.
class CollectionTabsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> DisplayTabs, ShowNewBadge, ToonTabSelected, TeamTabSelected;

  void OnShow() override;
  void OnHide() override;
  void OnToonTabClicked() { Open(CollectionStates::COLLECTION); }
  void OnTeamsTabClicked() { Open(CollectionStates::COLLECTION_TEAMS); }

 private:
  void ShouldDisplayTabs(const TeamTabsFacade::Teams& teams);
  void OnAfterViewStateChanged(const std::string&, const std::string&, int32_t, const Engine::Any&) { MarkTab(); }
  void MarkTab();
  static void Open(const char* state);
  DESCRIBED(CollectionTabsViewModel)
};

}  // namespace Quib
