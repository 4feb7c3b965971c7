#pragma once

#include "source/Features/Teams/Selection/TeamSelectionViewModel.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct SetDefendersArenaTeamSelectionContext;
struct AllianceWarsSetDefendersContext;
struct SetDefendersTeamSelectionContext;

// The screen on which the player chooses the defenders of a crate in a bank, of a tournament or of a war node.
class SetDefendersViewModel : public TeamSelectionViewModel {
 public:
  PropertyBinding<bool> IsDefaultSetDefender, IsArenaTournamentSetDefender, IsAllianceWarsSetDefender;
  PropertyBinding<int32_t> ContextType;                       // 1 for a war node, else 0
  PropertyBinding<bool> ActivateDefend, ActivateDefendVadov;  // ActivateDefendVadov: the crate has just been won
  PropertyBinding<std::string> TournamentTitle, CrateTier;    // keys
  PropertyBinding<std::shared_ptr<GICrate>> CrateIcon;        // the crate whose icon shows
  PropertyBinding<Engine::Color> RibbonColor;
  PropertyBinding<bool> IsRegionTitle;
  PropertyBinding<std::string> PhaseTimer;  // until the war's next phase

  void SetScreenData(const Engine::Any& data) override;
  void OnScreenShow() override;
  void OnScreenHide() override;
  void GoBack();  // the screen's header has no way back of its own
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
  // The context as each of its possible types. The others are null.
  Shared<SetDefendersTeamSelectionContext> _defence;
  Shared<SetDefendersArenaTeamSelectionContext> _arena;
  Shared<AllianceWarsSetDefendersContext> _war;
  bool _isOver = false;  // the mode has been told the result
  ServerCountdown _clock{PhaseTimer};
  DESCRIBED(SetDefendersViewModel)
};

}  // namespace Quib
