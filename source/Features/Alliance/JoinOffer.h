#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "source/Features/Alliance/SearchAllianceResult.h"

namespace Quib {

class InboxItem;

// The button that leads into an alliance, as this player sees it.
ENUM(EJoinButtonState, RequestSent = 0, AllianceFull = 1, LowLevel = 2, LowTrophies = 3, ButtonActive = 4,
     AlreadyInAlliance = 5, AllianceLocked = 6);

// A request to be let in, before it is written: the context of ALLIANCE_REQUEST_TO_JOIN. One of the two is called.
struct AllianceRequestToJoinContext {
  std::string AllianceId, AllianceName, FlagSourceId, FlagPaletteId;
  Engine::Callback<void()> ConfirmSendRequest, CancelSendRequest;
};

// How the player may come into an alliance: he joins, asks, or accepts its invitation. Whoever is in another one is asked
// whether he wants to move.
//   _offer = JoinOffer::Of(*_found);                                // OnShow; a newer offer after each answer
//   _offer.Take(Engine::Bind<&AllianceProfile::HandleAsked>(this));  // the tap
class JoinOffer {
 public:
  static JoinOffer Of(const SearchAllianceResult& alliance);

  EJoinButtonState State = EJoinButtonState::AllianceLocked;
  std::string Label;                                        // a key: what a tap does, or why none does
  EAlliancePolicy Policy = EAlliancePolicy::UnknownPolicy;  // for him: whoever was thrown out must ask

  // Locks the screen as long as the server is asked, and welcomes him in his new alliance. While he is still outside,
  // `stays` hears whether he has asked to be let in. Another popup may have taken the place of the one he came from.
  void Take(Engine::Callback<void(bool hasAsked)> stays) const;

 private:
  void Ask(const Engine::Callback<void(bool hasAsked)>& stays) const;
  void Join(const Engine::Callback<void(bool hasAsked)>& stays) const;

  SearchAllianceResult _alliance;
  std::shared_ptr<InboxItem> _invitation;  // none: he isn't invited, or needs no invitation
};

}  // namespace Quib
