#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

class InboxFacade;
class InboxItem;

// The selected message: a text with a link, a message with rewards, or an alliance's invitation.
class InboxContentViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> EmptyContent;
  PropertyBinding<std::string> BodyText, ImageBundlePath;
  PropertyBinding<std::string> FooterText;  // a key
  PropertyBinding<bool> HasPromoImage, HasRewards, ShowFooter, ShowFooterButton;
  PropertyBinding<GIItemDropEntity::List> ClaimableItems;

  // ---- The alliance
  PropertyBinding<bool> ShowAllianceCard, ShowAcceptRejectButtons;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;
  PropertyBinding<std::string> AllianceId, AllianceName, AllianceDescription, AllianceInvitePolicy, AllianceTrophySum,
      AllianceRank, AllianceMemberCount, AllianceMessage, InviteFeedbackText, LeaderName, LeaderTitle, LeaderLevel,
      MinPlayerLevel, MinTrophyCount;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void Select();
  void OnJoinButtonClicked();
  void OnRejectButtonClicked();
  void ShowAllianceCardWhoInvited();
  void ShowAllianceLeaderProfileWhoInvited();

 private:
  using Item = std::shared_ptr<InboxItem>;

  void OnInboxMessageSelected(const Item& message);
  void OnInboxMessageExpired(const Item& message);
  void UpdateData();
  void ClearContent();
  void ShowAlliance();
  std::string TextOfFooter() const;
  void Claim();
  void ShowClaimed(const Item& item, const GIItemDropEntity::List& drops);

  Engine::Ref<InboxFacade> _inbox;
  Item _message;  // null: none is selected
  std::string ClaimButtonLocalizationKey = "CLAIM", GoButtonLocalizationKey = "GO",
              PrizeClaimedTextLocalizationKey = "Prize Claimed!",
              ExpiredTextLocalizationKey = "expired_message_loc_key";
  DESCRIBED(InboxContentViewModel)
};

}  // namespace Quib
