#pragma once

namespace Quib {

class AllianceWarsEventData;
class AllianceWarsFacade;
struct AllianceWarsMessage;

// Applies news to the war that the facade holds.
struct AllianceWarsMessageProcessor {
  static void ProcessMessage(AllianceWarsFacade& facade, AllianceWarsEventData* eventData,  // null before a war
                             const AllianceWarsMessage& message);
};

}  // namespace Quib
