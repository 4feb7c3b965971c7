#pragma once

#include "engine/core/Error.h"
#include "source/Battle/Skills/Enumerations.h"
#include "source/Features/Teams/ITeamSelectionStrategy.h"

namespace Quib {

class GICharacterAttributeData;
class Team;
struct SetAttackerTeamSelectionContext;
struct SetDefendersTeamSelectionContext;
struct TeamSelectionContext;

// How a team came about: as it was used last, changed, from a saved one, or out of nothing.
ENUM(EAnalyticsSelection, Default = 0, Amended = 1, Loaded = 2, Customized = 3, New = 4);

// The team that the player is choosing, whatever it is for.
class TeamSelectionFacade : public Engine::Object {
 public:
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;

  TeamSelectionFacade();

  // ---- What a mode asks: it describes the team, and is called back with it

  void OpenAttackScreen(std::shared_ptr<SetAttackerTeamSelectionContext> context);
  void OpenDefenseScreen(std::shared_ptr<SetDefendersTeamSelectionContext> context);
  virtual void SetupContext(std::shared_ptr<TeamSelectionContext> context);
  virtual std::shared_ptr<TeamSelectionContext> CurrentContext() const { return _currentContext; }
  const std::shared_ptr<Team>& GetPlayerTeam() const { return _playerTeam; }
  Battle::EVadovGameMode GameMode() const;
  EAnalyticsSelection AnalyticsSelection = EAnalyticsSelection::Default;
  std::string GetAnalyticsSelection() const;

  // ---- What the screens ask

  void FinishSetAttackersSelection();  // the mode has accepted the team: the battle comes

  virtual ITeamSelectionStrategy& CurrentStrategy() const { Engine::NotBuilt("TeamSelectionFacade::CurrentStrategy"); }
  virtual void Sort(Strengths& /*characters*/) const { Engine::NotBuilt("TeamSelectionFacade::Sort"); }

 private:
  std::shared_ptr<TeamSelectionContext> _currentContext;
  std::shared_ptr<Team> _playerTeam;
};

}  // namespace Quib
