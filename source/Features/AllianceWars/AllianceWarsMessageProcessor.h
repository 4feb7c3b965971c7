#pragma once

namespace Quib {

class AllianceWarsEventData;
class AllianceWarsFacade;
struct AllianceWarsMessage;

// Applies updates to the war that the facade holds.
struct AllianceWarsMessageProcessor {
  // `eventData`: null if there is no war.
  static void ProcessMessage(AllianceWarsFacade& facade, AllianceWarsEventData* eventData,
                             const AllianceWarsMessage& message);
};

}  // namespace Quib
