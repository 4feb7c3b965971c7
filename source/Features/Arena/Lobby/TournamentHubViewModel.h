#pragma once

#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class ArenaTournamentInfo;
struct StoreContextUpdate;

// The arena's tournaments, with a card for each. The top bar shows the currencies that joining them costs.
class TournamentHubViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> IsLoading, IsEmpty;
  PropertyBinding<std::vector<std::shared_ptr<ArenaTournamentInfo>>> TournamentsList;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

  // ---- Commands
  void OnInfoButtonPressed();
  void OnArenaPassButtonPressed();

 private:
  void HandleStore(const StoreContextUpdate&) { UpdateTopBar(); }
  void OnPollTournamentsCallback() { IsLoading = false; }
  void UpdateTournamentsList();
  void UpdateTopBar();

  SharedGuard _bar;
  DESCRIBED(TournamentHubViewModel)
};

}  // namespace Quib
