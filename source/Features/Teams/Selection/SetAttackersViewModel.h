#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Teams/Selection/TeamSelectionViewModel.h"
#include "source/Game/Catalogue/Models/GIRegion.h"

namespace Quib {

class GICharacterAttributeData;
struct SetAttackerTeamSelectionContext;

// The screen on which the player chooses the attackers, and sees the defenders.
class SetAttackersViewModel : public TeamSelectionViewModel {
 public:
  using Strength = std::shared_ptr<GICharacterAttributeData>;

  PropertyBinding<Strength> Defender1, Defender2, Defender3, Defender4;  // null: there are fewer defenders
  PropertyBinding<int32_t> TotalDefenderPower;
  PropertyBinding<std::shared_ptr<GIRegion>> RegionIcon;  // the region whose icon shows
  PropertyBinding<Engine::Color> RegionColor;
  PropertyBinding<bool> IsRevenge, IsRegionTitle, IsSpecialTitle;
  PropertyBinding<bool> ExhaustAttackers;  // no character can attack twice
  PropertyBinding<std::string> OpponentName, OpponentTitle, OpponentLevel;
  PropertyBinding<bool> ShowOpponentLevel;

  void SetScreenData(const Engine::Any& data) override;
  void OnScreenShow() override;
  void OnScreenHide() override;
  void OnOpponentClick();

 protected:
  void Finish(bool isConfirmed) override;

 private:
  void ShowRegion();
  void ShowOpponent();

  Engine::Color _defaultHeaderColor{0.878f, 0.341f, 0.294f, 1};
  std::shared_ptr<SetAttackerTeamSelectionContext> _attack;  // the screen's context; null: the team isn't for an attack
  LatestResponse _regionColor;
  DESCRIBED(SetAttackersViewModel)
};

}  // namespace Quib
