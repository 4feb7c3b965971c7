#pragma once

#include "source/Battle/Score/ScoringRules.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Features/Arena/Info/ArenaInfoTab.h"

namespace Quib {

// The course of a tournament, and what gives points in it.
class ArenaInfoTabTournamentRules : public ArenaInfoTab {
 public:
  PropertyBinding<std::string> DescriptionLocKey, TopDescriptionLocKey, BottomDescriptionLocKey, MaxPlayerCount;
  PropertyBinding<std::vector<std::shared_ptr<Battle::IScoringRule>>> ScoringRules;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  int32_t GetTabId() const override { return int32_t(EArenaInfoPopupTab::Rules); }
  void OnDismiss() override;

 protected:
  void ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) override;

 private:
  DESCRIBED(ArenaInfoTabTournamentRules)
};

}  // namespace Quib
