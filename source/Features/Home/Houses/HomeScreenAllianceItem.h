#pragma once

#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Home/Town/HomeScreenItem.h"

namespace Quib {

class AllianceFacade;
struct AllianceUpdatedMessage;

// The flag of the player's alliance on a house. Without an alliance it invites the player to look for one.
class HomeScreenAllianceItem : public BaseHomeScreenItem {
 public:
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;
  PropertyBinding<bool> HasAlliance, HasNoAlliance;  // both false: the house is closed

  void SetUnlocked(bool unlocked) override;

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override {}
  void OnBeforeLeaveHomeScreen() override {}

 private:
  void LoadAllianceDetailsData();
  void HandleAlliance(const AllianceUpdatedMessage&) { LoadAllianceDetailsData(); }

  Engine::Ref<AllianceFacade> _allianceFacade;
  DESCRIBED(HomeScreenAllianceItem)
};

}  // namespace Quib
