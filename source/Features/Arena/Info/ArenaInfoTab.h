#pragma once

#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

// A page of the popup that explains a tournament. Without a tournament as context it changes nothing.
class ArenaInfoTab : public TabElementViewModel {
 public:
  void OnTabSelected(const Engine::Any& context) final;

 protected:
  virtual void ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) = 0;
  DESCRIBED(ArenaInfoTab)
};

}  // namespace Quib
