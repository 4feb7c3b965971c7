#pragma once

#include <memory>

#include "engine/core/Error.h"

namespace Quib {

class AllianceWarsEventData;
class AllianceWarsFacade;
struct AllianceWarsMessage;

// Applies news to the war that the facade holds.
struct AllianceWarsMessageProcessor {
  static void ProcessMessage(AllianceWarsFacade& /*facade*/, AllianceWarsEventData* /*eventData: none before a war*/,
                             const AllianceWarsMessage& /*message*/) {
    Engine::NotBuilt("AllianceWarsMessageProcessor::ProcessMessage");
  }
};

}  // namespace Quib
