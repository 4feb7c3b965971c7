/*
 * Works out how the player could enter a given alliance, and carries out the tap on that button.
 * Of takes a snapshot: it checks the player against the entry rules, then picks the label from the
 * policy and looks up an invitation where one matters. Accept acts on that snapshot without
 * checking again, so Of has to run again after anything changes. The caller's callback is passed
 * along each path that can end without the player having joined.
 */
#include "source/Features/Alliance/JoinOffer.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "protocol/player_alliances.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceStates.h"
#include "source/Features/Alliance/ShowAllianceJoinedStateQueueCommand.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using StayedCallback = Engine::Callback<void(bool hasRequested)>;

// ---- What the player is offered

static EJoinButtonState StateOf(const SearchAllianceResult& alliance) {
  using enum EJoinButtonState;
  const auto inventory = The<InventoryFacade>();
  const auto alliances = The<AllianceFacade>();
  // The first rule that applies wins, so the order decides which reason is shown: a level 3 player
  // facing a full alliance with a minimum level of 10 reads that it is full. The feature lock
  // comes first because it doesn't depend on the alliance.
  if (!inventory->IsPlayerFeatureAvailable(PlayerFeatureType::Alliance)) return AllianceLocked;
  if (alliances->IsPlayerInAlliance(alliance)) return AlreadyInAlliance;
  if (alliance.SentJoinRequest) return RequestSent;
  if (alliance.NumberOfPlayers >= alliances->GetMaxAllianceSize()) return AllianceFull;
  if (inventory->PlayerExperience.Level < alliance.MinimumEntryLevel) return LowLevel;
  if (inventory->Currency.Trophy < alliance.MinimumRequiredTrophies) return LowTrophies;
  return ButtonActive;
}

// The table is indexed by the enum's number, so it must keep the order of EJoinButtonState:
// LowTrophies is 3 and gives "alliance_join_low_trophies". The empty entry at 4 is for
// ButtonActive, which Of doesn't pass in.
static std::string ReasonOf(EJoinButtonState state) {
  static constexpr const char* reasons[] = {"request_sent",        "alliance_full",  "low_level", "low_trophies", "",
                                            "already_in_alliance", "alliance_locked"};
  return std::string("alliance_join_") + reasons[size_t(state)];
}

static std::shared_ptr<InboxItem> InvitationOf(const std::string& allianceId) {
  const auto invites = The<InboxFacade>()->GetInboxAllianceInvites();
  const auto invite = std::ranges::find_if(invites, [&](const auto& letter) {
    const InboxMessageAllianceInviteData& data = *letter->AllianceInviteData;
    // Both the letter and the invitation inside it must still be open, or an answered invitation
    // would bring back the accept button.
    const bool isOpen = letter->IsOpen() && data.AllianceInviteState == EAllianceInviteState::Open;
    return isOpen && data.PlayerAlliance->AllianceId == allianceId;
  });
  return invite == invites.end() ? nullptr : *invite;
}

JoinOffer JoinOffer::Of(const SearchAllianceResult& alliance) {
  JoinOffer offer;
  offer._alliance = alliance;
  const bool isBanned = alliance.BannedPlayersIds.contains(AccountSystem::Instance().Owner());
  // A ban overrides even an open policy, so a banned player has to request or be invited and can't
  // join directly.
  offer.Policy = isBanned ? EAlliancePolicy::InviteOnly : alliance.Policy;
  offer.State = StateOf(alliance);
  if (offer.State != EJoinButtonState::ButtonActive) {
    offer.Label = ReasonOf(offer.State);
    return offer;
  }
  switch (offer.Policy) {
    case EAlliancePolicy::Open:
      offer.Label = "alliance_profile_join_button";
      break;
    case EAlliancePolicy::InviteOnly:
      offer._invitation = InvitationOf(alliance.Id);
      offer.Label = offer._invitation ? "alliance_profile_accept_invite_button" : "alliance_profile_request_button";
      break;
    case EAlliancePolicy::UnknownPolicy:
      offer.Label = "alliance_profile_invalid_alliance_policy";
      break;
  }
  return offer;
}

// ---- The tap

void JoinOffer::Accept(StayedCallback onStayed) const {
  // This has to come before the check for ButtonActive, which would otherwise swallow the tap on a
  // locked button.
  if (IsTooEarly()) {  // the same text as at the alliance's house
    return UIManagerUtils::MessageBox(
        {.Title = "alliance_slot_locked_loc_key", .Message = "alliance_slot_label_loc_key"},
        UILayerConstants::LAYER_TWO);
  }
  if (State != EJoinButtonState::ButtonActive) return;
  // Of sets an invitation only under InviteOnly, so it is tried before the policy; otherwise an
  // invited player would land in the request popup.
  if (_invitation) {
    return The<AllianceFacade>()->AcceptAllianceInvitation(_invitation, {}, [onStayed] { onStayed(false); });
  }
  if (Policy == EAlliancePolicy::InviteOnly) OpenRequestPopup(onStayed);
  if (Policy == EAlliancePolicy::Open) Join(onStayed);
}

void JoinOffer::OpenRequestPopup(const StayedCallback& onStayed) const {
  Morvent::UIManager::Instance().ChangeState(
      AllianceStates::ALLIANCE_REQUEST_TO_JOIN,
      std::make_shared<AllianceRequestToJoinContext>(
          AllianceRequestToJoinContext{.AllianceId = _alliance.Id,
                                       .AllianceName = _alliance.Name,
                                       .FlagSourceId = _alliance.FlagSourceAssetId,
                                       .FlagPaletteId = _alliance.FlagPaletteAssetId,
                                       .ConfirmSendRequest = [onStayed] { onStayed(true); },
                                       .CancelSendRequest = [onStayed] { onStayed(false); }}));
}

void JoinOffer::Join(const StayedCallback& onStayed) const {
  // The alliance and the callback are captured by value, because the confirmation popup may run
  // this when the offer has already been replaced. `action` is JoinAlliance or SwitchAlliance,
  // which are called with the same arguments.
  const auto join = [alliance = _alliance, onStayed](auto action) {
    const auto alliances = The<AllianceFacade>();
    // Locking in here, not in Join itself, leaves the screen usable while the player decides in
    // the popup. Both callbacks hold a copy of the lock, so it lasts until they are released.
    const SharedGuard lock = UIManagerUtils::Lock(true);
    const auto welcome = [alliances, alliance, lock] {
      alliances->ShowAllianceJoinedFeedbackPopup({.WasCreated = false,
                                                  .Name = alliance.Name,
                                                  .FlagSourceId = alliance.FlagSourceAssetId,
                                                  .FlagPaletteId = alliance.FlagPaletteAssetId});
    };
    ((*alliances).*action)(alliance.Id, welcome, [onStayed, lock] { onStayed(false); });
  };
  const auto alliances = The<AllianceFacade>();
  if (!alliances->IsPlayerInAlliance()) return join(&AllianceFacade::JoinAlliance);
  alliances->OpenJoinNewAlliancePopup([join] { join(&AllianceFacade::SwitchAlliance); },
                                      [onStayed] { onStayed(false); });
}

}  // namespace Quib
