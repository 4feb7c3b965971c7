#include "source/Features/Inbox/Screen/InboxContentViewModel.h"

#include "framework/UI/UIManager.h"
#include "protocol/player_alliances.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Features/Alliance/SearchAllianceResult.h"
#include "source/Features/Crates/OpenCrateContextData.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Self = InboxContentViewModel;
using enum EInboxMessageStatus;

DESCRIBE(InboxContentViewModel, InitializableViewModel, EmptyContent, BodyText, ImageBundlePath, FooterText,
         HasPromoImage, HasRewards, ShowFooter, ShowFooterButton, ClaimableItems, ShowAllianceCard,
         ShowAcceptRejectButtons, AllianceFlag, AllianceId, AllianceName, AllianceDescription, AllianceInvitePolicy,
         AllianceTrophySum, AllianceRank, AllianceMemberCount, AllianceMessage, InviteFeedbackText, LeaderName,
         LeaderTitle, LeaderLevel, MinPlayerLevel, MinTrophyCount, Select, OnJoinButtonClicked, OnRejectButtonClicked,
         ShowAllianceCardWhoInvited, ShowAllianceLeaderProfileWhoInvited, ClaimButtonLocalizationKey,
         GoButtonLocalizationKey, PrizeClaimedTextLocalizationKey, ExpiredTextLocalizationKey);

void InboxContentViewModel::Initialize() { _inbox = The<InboxFacade>(); }

void InboxContentViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _inbox->OnSelectedMessage.Add(Engine::Bind<&Self::OnInboxMessageSelected>(this));
  _inbox->OnMessageExpired.Add(Engine::Bind<&Self::OnInboxMessageExpired>(this));
  OnInboxMessageSelected(_inbox->GetSelectedMessage());
}
void InboxContentViewModel::OnHide() {
  InitializableViewModel::OnHide();
  _inbox->OnSelectedMessage.Remove(Engine::Bind<&Self::OnInboxMessageSelected>(this));
  _inbox->OnMessageExpired.Remove(Engine::Bind<&Self::OnInboxMessageExpired>(this));
  OnInboxMessageSelected(nullptr);
}

void InboxContentViewModel::OnInboxMessageSelected(const Item& message) {
  _message = message;
  UpdateData();
}
void InboxContentViewModel::OnInboxMessageExpired(const Item& message) {
  if (!_message || message->Id != _message->Id) return;
  _message = message;
  UpdateData();
}

// ---- What the message says

std::string InboxContentViewModel::TextOfFooter() const {
  switch (_message->MessageStatus) {
    case Read:
    case Unread:
      return _message->DeepLinkPath.empty() ? ClaimButtonLocalizationKey : GoButtonLocalizationKey;
    case Claimed:
      return PrizeClaimedTextLocalizationKey;
    case Expired:
      return ExpiredTextLocalizationKey;
  }
  return "";
}

void InboxContentViewModel::ClearContent() {
  ClearBindings();
  EmptyContent = true;
}

void InboxContentViewModel::UpdateData() {
  if (!_message) return ClearContent();
  EmptyContent = ShowAllianceCard = ShowAcceptRejectButtons = false;
  FooterText = TextOfFooter();
  BodyText = _message->GetFormattedBodyText();
  const bool isLink = !_message->DeepLinkPath.empty();
  HasRewards = !isLink && !_message->ClaimableItems.empty();
  ClaimableItems = HasRewards ? _message->ClaimableItems : GIItemDropEntity::List();
  ShowFooter = isLink || HasRewards;
  ShowFooterButton = ShowFooter && _message->IsOpen();
  const bool isInvitation = !ShowFooter && _message->AllianceInviteData;
  ImageBundlePath = isInvitation ? "" : _message->ImageBundlePath();
  HasPromoImage = !ImageBundlePath->empty();
  if (isInvitation) ShowAlliance();
}

static SearchAllianceResult HostOf(const InboxMessageAllianceInviteData& invitation) {
  const Client::TPlayerAlliance& host = *invitation.PlayerAlliance;
  return {host, int32_t(host.Players.size()), false};
}

void InboxContentViewModel::ShowAlliance() {
  const InboxMessageAllianceInviteData& invitation = *_message->AllianceInviteData;
  const SearchAllianceResult alliance = HostOf(invitation);
  const auto alliances = The<AllianceFacade>();
  const bool isMember = alliances->GetCurrentAllianceId() == alliance.Id;
  const bool isOpen = invitation.AllianceInviteState == EAllianceInviteState::Open;
  ShowAllianceCard = true;
  ShowAcceptRejectButtons = isOpen && !isMember && _message->IsOpen();
  InviteFeedbackText = isOpen ? isMember ? Localized("alliance_disco_already_on_alliance_feedback") : ""
                              : Localized(invitation.AllianceInviteState == EAllianceInviteState::Rejected
                                              ? "alliance_disco_automatic_alliance_invite_rejected_feedback"
                                              : "alliance_disco_automatic_alliance_invite_accepted_feedback");
  if (isOpen && !isMember && !_message->IsOpen()) InviteFeedbackText = Localized(ExpiredTextLocalizationKey);
  BodyText = "";
  AllianceId = alliance.Id;
  AllianceName = alliance.Name;
  AllianceDescription = alliance.Description;
  AllianceInvitePolicy =
      Localized(alliance.Policy == EAlliancePolicy::Open ? "alliance_policy_open" : "alliance_policy_invite_only");
  AllianceMessage = invitation.BodyLocKey.empty() ? PlayerText::Show(EPlayerText::AllianceMessage, alliance.Description)
                                                  : invitation.GetFormattedBody();
  AllianceTrophySum = StringUtils::ToUnitPresentationCommaOnly(alliance.PlayerTrophiesSum);
  AllianceRank = AllianceWords::Place(alliance.Rank);
  AllianceMemberCount = Engine::Format("{0}/{1}", alliance.NumberOfPlayers, alliances->GetMaxAllianceSize());
  LeaderName = alliance.LeaderName;
  LeaderTitle = The<PlayerProfileFacade>()->GetTitleById(alliance.LeaderTitleId);
  LeaderLevel = std::to_string(alliance.LeaderLevel);
  MinPlayerLevel = std::to_string(std::max(alliance.MinimumEntryLevel, 1));
  MinTrophyCount = alliance.MinimumRequiredTrophies < 1
                       ? Localized("alliance_setting_none")
                       : StringUtils::ToUnitPresentationCommaOnly(alliance.MinimumRequiredTrophies);
  AllianceFlag = {alliance.FlagSourceAssetId, alliance.FlagPaletteAssetId};
}

// ---- The player's actions. When the server responds, another message may be selected

void InboxContentViewModel::Select() {
  if (!_message) return;
  if (!_message->ClaimableItems.empty()) return Claim();
  if (!_message->DeepLinkPath.empty()) DeepLinkManager::Instance().OpenUri(_message->DeepLinkPath);
}

void InboxContentViewModel::Claim() {
  const SharedGuard lock = UIManagerUtils::Lock(true);
  const auto show = [this, lock, item = _message](const GIItemDropEntity::List& drops) {
    UpdateData();
    ShowClaimed(item, drops);
  };
  _inbox->Claim(_message, Engine::Bind(this, show), Engine::Bind(this, [this, lock] { UpdateData(); }));
}

void InboxContentViewModel::ShowClaimed(const Item& item, const GIItemDropEntity::List& drops) {
  const auto crate = item->CrateReward();
  if (!crate || drops.empty()) {
    return The<RewardPopupFacade>()->ShowInboxRewardsPopup(item->GetFormattedTitleText(), drops, item->Id);
  }
  The<UiFlowFacade>()->SetCrateUiState(UiStateHelper::CratePopup);
  UIManager::Instance().ChangeState(UIStateConstants::CRATES_POPUP,
                                    OpenCrateContextData{.CrateItem = crate, .IsOpening = true, .Rewards = drops});
}

void InboxContentViewModel::OnJoinButtonClicked() {
  if (!_message || !_message->AllianceInviteData) return;
  The<AllianceFacade>()->AcceptAllianceInvitation(_message, Engine::Bind<&Self::UpdateData>(this), {});
}

void InboxContentViewModel::OnRejectButtonClicked() {
  if (!_message || !_message->AllianceInviteData) return;
  const auto end = [this, lock = UIManagerUtils::Lock(true), item = _message](EAllianceInviteState state) {
    item->AllianceInviteData->AllianceInviteState = state;
    UpdateData();
  };
  The<AllianceFacade>()->RejectAllianceInvite(_message->Id,
                                              Engine::Bind(this, [end] { end(EAllianceInviteState::Rejected); }),
                                              Engine::Bind(this, [end] { end(EAllianceInviteState::Open); }));
}

void InboxContentViewModel::ShowAllianceCardWhoInvited() {
  if (!AllianceId->empty())
    UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_PROFILE_POPUP, AllianceId.Value());
}
void InboxContentViewModel::ShowAllianceLeaderProfileWhoInvited() {
  const auto invitation = _message ? _message->AllianceInviteData : nullptr;
  if (invitation) ShowPlayerProfile(HostOf(*invitation).LeaderId);
}

}  // namespace Quib
