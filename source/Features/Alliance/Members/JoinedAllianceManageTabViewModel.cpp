#include "source/Features/Alliance/Members/JoinedAllianceManageTabViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Features/Alliance/Bindings/AllianceTexts.h"
#include "source/Features/Alliance/Profile/AllianceNativeShareHelper.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Page = JoinedAllianceManageTabViewModel;
using Morvent::MessageRouter;

DESCRIBE(JoinedAllianceManageTabViewModel, TabElementViewModel, AllianceId, AllianceName, AllianceMessage, MemberCount,
         TrophyCount, Rank, InvitePolicy, MinimumPlayerLevel, MinimumTrophyCount, LeaveButtonLabel,
         EditButtonInteractable, FlagSourceAndPaletteIds, DisbandOrLeaveAllianceButtonClicked,
         EditAllianceButtonClicked, ShareAllianceButtonClicked);

void Page::OnTabSelected(const Engine::Any&) {
  MessageRouter::AddListener<AllianceUpdatedMessage>(Engine::Bind<&Page::UpdateAllianceInfo>(this));
  UpdateAllianceInfo({});
}
void Page::OnTabUnselected() {
  MessageRouter::RemoveListener<AllianceUpdatedMessage>(Engine::Bind<&Page::UpdateAllianceInfo>(this));
  FlagSourceAndPaletteIds.Clear();
}

void Page::UpdateAllianceInfo(const AllianceUpdatedMessage&) {
  const auto alliances = The<AllianceFacade>();
  if (!alliances->IsPlayerInAlliance()) return;
  const auto& alliance = alliances->PlayerItemAlliance;
  AllianceId = Localized("alliance_profile_id") + ": " + alliance->AllianceId;
  AllianceName = AllianceWords::Name(alliance->Tag, alliance->Name);
  AllianceMessage = alliance->Description;
  MemberCount = AllianceWords::Members(int32_t(alliance->Players.size()));
  TrophyCount = AllianceWords::Trophies(alliance->TrophySum);
  Rank = AllianceWords::Place(alliance->Rank);
  MinimumPlayerLevel = std::to_string(alliance->MinimumEntryLevel);
  MinimumTrophyCount = std::to_string(alliance->MinimumTrophyCount);
  FlagSourceAndPaletteIds = alliance->AllianceFlagSourceAndPaletteAssetIds();
  InvitePolicy = GetLocalizedAlliancePolicy(alliance->Policy);
  LeaveButtonLabel = IsLastMember() ? "alliance_alliance_disband_button" : "alliance_alliance_leave_button";
  EditButtonInteractable = alliances->CanEditAllianceDetails();
}

bool Page::IsLastMember() const {
  const auto alliance = The<AllianceFacade>()->PlayerItemAlliance;
  return !alliance || alliance->Players.size() < 2;
}

void Page::DisbandOrLeaveAllianceButtonClicked() {
  const auto leave = [] {
    The<AllianceFacade>()->LeaveDisbandAlliance(
        [lock = UIManagerUtils::Lock(true)] { Morvent::UIManager::Instance().ChangeState(UIStateConstants::HOME); });
  };
  const std::string key = IsLastMember() ? "alliance_member_disband_alliance_" : "alliance_member_leave_alliance_";
  ActionDialogHelper::ShowDialog(leave, EActionDialogueType::ConfirmOrCancel, key + "header", key + "message", true, 1);
}
void Page::EditAllianceButtonClicked() { The<AllianceFacade>()->OpenEditAllianceUI(); }
void Page::ShareAllianceButtonClicked() {
  if (const auto share = Owner().Find<AllianceNativeShareHelper>()) share->ShareAlliance();
}

}  // namespace Quib
