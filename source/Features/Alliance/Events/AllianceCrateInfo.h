#pragma once

#include <optional>

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"

namespace Quib {

class GICrate;

// The crate that the player's alliance earns together in an event, and how far it has come.
struct AllianceCrateInfo {
  std::shared_ptr<Quib::GICrate> GICrate;                    // null: there is none to show
  std::optional<AllianceEventRewardTier> CurrentRewardTier;  // no value: the alliance takes no part
  std::shared_ptr<PlayerItemAllianceEvent> EventPlayerItem;
  std::shared_ptr<GIAllianceEvent> EventGameItem;

  static AllianceCrateInfo Of(const std::shared_ptr<PlayerItemAllianceEvent>& event);
  std::shared_ptr<Quib::GICrate> CrateAt(bool isReached) const;  // the crate that is reached, or the next one

  void Claim() const;
  void Explain() const;  // opens a popup that can also claim
};

}  // namespace Quib
