#pragma once

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

class AllianceNativeShareHelper;
struct AllianceUpdatedMessage;

// The page of what the player's alliance says of itself and whom it takes, and the way out of it.
class JoinedAllianceManageTabViewModel : public TabElementViewModel {
 public:
  PropertyBinding<std::string> AllianceId, AllianceName, AllianceMessage, MemberCount, TrophyCount, Rank, InvitePolicy,
      MinimumPlayerLevel, MinimumTrophyCount, LeaveButtonLabel;
  PropertyBinding<bool> EditButtonInteractable;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteIds;

  int32_t GetTabId() const override { return int32_t(EAllianceInfoTab::Manage); }
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override;

  void DisbandOrLeaveAllianceButtonClicked();
  void EditAllianceButtonClicked();
  void ShareAllianceButtonClicked();

 private:
  void UpdateAllianceInfo(const AllianceUpdatedMessage&);
  bool IsLastMember() const;

  DESCRIBED(JoinedAllianceManageTabViewModel)
};

}  // namespace Quib
