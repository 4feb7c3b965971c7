#pragma once

#include "source/Features/Teams/Selection/TeamSelectionViewModel.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct SetDefendersArenaTeamSelectionContext;
struct AllianceWarsSetDefendersContext;
struct SetDefendersTeamSelectionContext;

// The player chooses who defends: a crate in a bank, his place in a tournament or a node in a war.
class SetDefendersViewModel : public TeamSelectionViewModel {
 public:
  PropertyBinding<bool> IsDefaultSetDefender, IsArenaTournamentSetDefender, IsAllianceWarsSetDefender;
  PropertyBinding<int32_t> ContextType;                       // 1 for a war's node, else 0
  PropertyBinding<bool> ActivateDefend, ActivateDefendVadov;  // the latter: the crate was won just now
  PropertyBinding<std::string> TournamentTitle, CrateTier;    // keys
  PropertyBinding<std::shared_ptr<GICrate>> CrateIcon;        // the crate whose icon shows
  PropertyBinding<Engine::Color> RibbonColor;
  PropertyBinding<bool> IsRegionTitle;
  PropertyBinding<std::string> PhaseTimer;  // until the war's next phase

  void SetScreenData(const Engine::Any& data) override;
  void OnScreenShow() override;
  void OnScreenHide() override;
  void GoBack();  // the header leads nowhere from here
  void OnTotemClick();
  void OnAllianceWarsTotemClick();

 protected:
  void Finish(bool isConfirmed) override;
  void HandleTournament(const ArenaTournamentAssets& art) override;

 private:
  template <class T>
  using Shared = std::shared_ptr<T>;

  void ShowBank();
  void ShowWar();

  Engine::Color _defaultRibbonColor{1, 1, 1, 1};
  // The context in all its forms; null: it is none of these.
  Shared<SetDefendersTeamSelectionContext> _defence;
  Shared<SetDefendersArenaTeamSelectionContext> _arena;
  Shared<AllianceWarsSetDefendersContext> _war;
  bool _isOver = false;  // whoever waits for the team knows of it
  ServerCountdown _clock{PhaseTimer};
  DESCRIBED(SetDefendersViewModel)
};

}  // namespace Quib
