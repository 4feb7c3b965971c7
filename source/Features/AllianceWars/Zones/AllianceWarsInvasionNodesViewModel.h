#pragma once

#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/AllianceWars/Zones/BaseAllianceWarsNodesViewModel.h"

namespace Quib {

// The screen of an invasion, over the enemy's map or that of the player's alliance.
class AllianceWarsInvasionNodesViewModel : public BaseAllianceWarsNodesViewModel {
 public:
  PropertyBinding<std::string> Title;  // a key
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> PlayerAllianceIcon, EnemyAllianceIcon;
  PropertyBinding<std::string> PlayerAllianceName, EnemyAllianceName;
  PropertyBinding<int32_t> PlayerAllianceScore, EnemyAllianceScore;
  PropertyBinding<bool> AtAttackView;  // the enemy's map is shown

  void OnShow() override;
  void OnDefenseButtonPressed() { SwitchTo(Engine::Bind<&AllianceWarsInvasionNodesViewModel::SetupPlayerNodes>(this)); }
  void OnAttackButtonPressed() {
    SwitchTo(Engine::Bind<&AllianceWarsInvasionNodesViewModel::SetupOpponentNodes>(this));
  }
  void SetupPlayerNodes() { ShowMap(false); }
  void SetupOpponentNodes() { ShowMap(true); }

 private:
  void ShowWar() override;
  void ShowScore();
  void ShowMap(bool isOpponents);
  void UpdateMapOwner();
  void SwitchTo(const Engine::Callback<void()>& side);

  Engine::Ref<Engine::SceneObject> _cloudObject;  // clouds over the enemy's map; may be missing
  DESCRIBED(AllianceWarsInvasionNodesViewModel)
};

}  // namespace Quib
