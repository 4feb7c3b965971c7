#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "source/Features/Alliance/SearchAllianceResult.h"

namespace Quib {

class InboxItem;

// The state of the button for joining an alliance, for this player.
ENUM(EJoinButtonState, RequestSent = 0, AllianceFull = 1, LowLevel = 2, LowTrophies = 3, ButtonActive = 4,
     AlreadyInAlliance = 5, AllianceLocked = 6);

// The context of ALLIANCE_REQUEST_TO_JOIN, where the player writes a request to join. One of the callbacks is called.
struct AllianceRequestToJoinContext {
  std::string AllianceId, AllianceName, FlagSourceId, FlagPaletteId;
  Engine::Callback<void()> ConfirmSendRequest, CancelSendRequest;
};

// How the player can enter an alliance: by joining, by requesting it, or by accepting its invitation. A player who is
// in another alliance must first confirm leaving it.
//   _offer = JoinOffer::Of(*_found);                                // OnShow; again after each response
//   _offer.Accept(Engine::Bind<&AllianceProfile::HandleRequested>(this));  // on a tap
class JoinOffer {
 public:
  static JoinOffer Of(const SearchAllianceResult& alliance);

  EJoinButtonState State = EJoinButtonState::AllianceLocked;
  std::string Label;                                        // a key: what a tap does, or why none does
  EAlliancePolicy Policy = EAlliancePolicy::UnknownPolicy;  // InviteOnly for a player whom the alliance has kicked

  bool IsTooEarly() const { return State == EJoinButtonState::AllianceLocked; }  // for any alliance; a tap says when
  bool CanBeTapped() const { return State == EJoinButtonState::ButtonActive || IsTooEarly(); }  // a tap does something
  // Locks the screen during the request, and shows the welcome in the new alliance. If the player hasn't joined,
  // `onStayed` gets whether a request to join was sent. By then, another popup may have replaced the caller's.
  void Accept(Engine::Callback<void(bool hasRequested)> onStayed) const;

 private:
  void OpenRequestPopup(const Engine::Callback<void(bool hasRequested)>& onStayed) const;
  void Join(const Engine::Callback<void(bool hasRequested)>& onStayed) const;

  SearchAllianceResult _alliance;
  std::shared_ptr<InboxItem> _invitation;  // null: there is none, or none is needed
};

}  // namespace Quib
