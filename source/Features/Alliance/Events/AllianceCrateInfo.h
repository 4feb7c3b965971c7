#pragma once

#include <optional>

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"

namespace Quib {

class GICrate;

// How far the player's alliance has come with the crate that it earns together, and which crate that is.
struct AllianceCrateInfo {
  std::shared_ptr<Quib::GICrate> GICrate;                    // none: there is none to show
  std::optional<AllianceEventRewardTier> CurrentRewardTier;  // none: the alliance takes no part
  std::shared_ptr<PlayerItemAllianceEvent> EventPlayerItem;
  std::shared_ptr<GIAllianceEvent> EventGameItem;

  static AllianceCrateInfo Of(const std::shared_ptr<PlayerItemAllianceEvent>& event);
  std::shared_ptr<Quib::GICrate> CrateAt(bool isReached) const;  // the one that they have, or the next

  void Claim() const;
  void Explain() const;  // in a popup, which also claims
};

}  // namespace Quib
