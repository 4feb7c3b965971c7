#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"
#include "source/Features/Characters/Portraits/WornGadgets.h"
#include "source/Features/Teams/TeamTazoCharacterContext.h"

namespace Quib {

// The portrait of a team's character. Which marks it shows depends on the kind of its context.
class TeamItemTazoViewModel : public ViewModel, public PortraitNumbers, public WornGadgets {
 public:
  PropertyBinding<bool> IsLegendary, IsFinalTeam, Unlocked, IsAlive, HealthBarActive, IsComingSoon;
  PropertyBinding<float> HealthBar;  // from 0 to 1

  void SetData(const Engine::Any& data) override;  // a TeamTazoCharacterContext
  void OnShow() override;
  void HandleDisable() override;
  void OnTazoClicked();

 private:
  void Show(const LiveOpsTeamTazoCharacterContext& context);
  void Show(const RestrictedTeamTazoCharacterContext& context);
  void Show(const DefenderTeamTazoCharacterContext& context);
  void ShowMember();
  void ShowGadgetsOfContext();

  Engine::Any _data;
  const TeamTazoCharacterContext* _context = nullptr;  // points into the data; null: no character is shown
  DESCRIBED(TeamItemTazoViewModel)
};

}  // namespace Quib
