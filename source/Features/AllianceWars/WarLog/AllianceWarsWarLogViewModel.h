#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"

namespace Engine {
struct ScrollView;
}

namespace Quib {

// The whole log of the war, the newest lines first. Older lines are loaded as the player scrolls to them.
class AllianceWarsWarLogViewModel : public ViewModel {
 public:
  using Entries = AllianceWarsFacade::Entries;
  PropertyBinding<bool> IsLoadingList, IsEmpty;
  PropertyBinding<std::string> TitleInvasionNumber;
  PropertyBinding<Entries> WarLogs;

  void OnShow() override;
  void OnHide() override;
  void LoadNextPage();
  void OnCloseAllianceWarsWarLogScreen();

 private:
  void OnWarLogUpdatedCallback(const Entries& newest);
  void AddOlder(const Entries& page);
  void UpdateTitle();

  Engine::Ref<Engine::ScrollView> _scrollView;
  Entries _warLogEntries;
  DESCRIBED(AllianceWarsWarLogViewModel)
};

}  // namespace Quib
