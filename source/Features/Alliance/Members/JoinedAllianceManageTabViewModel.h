#pragma once

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

class AllianceNativeShareHelper;
struct AllianceUpdatedMessage;

// The page with the alliance's description and conditions for joining, and the button to leave it.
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
