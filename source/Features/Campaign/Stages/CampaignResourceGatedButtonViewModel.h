#pragma once

#include "source/Features/Store/ResourceGatedButtonViewModel.h"

namespace Quib {

class TeamSelectionFacade;

// What a battle costs, on the button that begins it: the stage's price, or else that of a prize battle.
class CampaignResourceGatedButtonViewModel : public ResourceGatedButtonViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // a ResourceGatedButtonData, or none
  void InitializeStates() override;

 private:
  ResourceGatedButtonData PriceOfPrizeBattle() const;

  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  DESCRIBED(CampaignResourceGatedButtonViewModel)
};

}  // namespace Quib
