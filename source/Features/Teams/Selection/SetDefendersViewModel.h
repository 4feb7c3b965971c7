#pragma once

#include "source/Features/Teams/Selection/TeamSelectionViewModel.h"
#include "source/Game/Catalogue/Models/GICrate.h"

namespace Quib {

struct SetDefendersTeamSelectionContext;

// The screen on which the player chooses defenders: of a crate in a bank, or of what a mode has to defend.
class SetDefendersViewModel : public TeamSelectionViewModel {
 public:
  PropertyBinding<bool> IsDefaultSetDefender;                 // of a crate
  PropertyBinding<bool> ActivateDefend, ActivateDefendVadov;  // ActivateDefendVadov: the crate has just been won
  PropertyBinding<std::string> CrateTier;                     // a key
  PropertyBinding<std::shared_ptr<GICrate>> CrateIcon;        // the crate whose icon shows
  PropertyBinding<Engine::Color> RibbonColor;

  void SetScreenData(const Engine::Any& data) override;
  void OnScreenShow() override;
  void OnScreenHide() override;
  void GoBack();  // the screen's header has no back button of its own

 protected:
  void Finish(bool isConfirmed) override;
  void HandleArt(const TeamSelectionArt& art) override;

 private:
  Engine::Color _defaultRibbonColor{1, 1, 1, 1};
  std::shared_ptr<SetDefendersTeamSelectionContext> _defence;  // the screen's context; null: it isn't for defenders
  bool _isOver = false;                                        // the mode has received the result
  DESCRIBED(SetDefendersViewModel)
};

}  // namespace Quib
