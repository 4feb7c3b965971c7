#pragma once

#include "source/Features/Store/Energy/ResourceGatedButtonViewModel.h"

namespace Quib {

class TeamSelectionFacade;

// The price on the button that begins a battle: the stage's, or without one that of a prize battle.
class CampaignResourceGatedButtonViewModel : public ResourceGatedButtonViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // a ResourceGatedButtonData, or nothing
  void InitializeStates() override;

 private:
  ResourceGatedButtonData PriceOfPrizeBattle() const;

  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  DESCRIBED(CampaignResourceGatedButtonViewModel)
};

}  // namespace Quib
