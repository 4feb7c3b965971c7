#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "source/Features/Missions/TierConfig.h"

namespace Quib {

namespace Client {
struct TMissionsEvaluateResponse;
}
class MissionsService;

// The event in which characters collect rewards while they sit in their places. There is one, which each answer of the
// server brings up to date. Times are the server's, in milliseconds.
class IdleMission : public Engine::Object {
 public:
  // Sends the player's wishes through the service.
  IdleMission(const Client::TMissionsEvaluateResponse& /*answer*/, MissionsService& /*service*/) {
    Engine::NotBuilt("IdleMission");
  }
  void Update(const Client::TMissionsEvaluateResponse& /*answer*/) { Engine::NotBuilt("IdleMission::Update"); }

  int64_t EventStartTimestamp = 0, EventDuration = 0;
  int32_t AvailableSlots = 0;  // places that are open to him
  int32_t PreviousSlots = 0;   // that were, before HasNewSlots found new ones
  Quib::TierConfig TierConfig;

  virtual bool HasNewSlots() { Engine::NotBuilt("IdleMission::HasNewSlots"); }  // since the last question
  virtual bool HasCharacterSelected() { Engine::NotBuilt("IdleMission::HasCharacterSelected"); }  // somebody is on it
  virtual void MarkAsDirty() { Engine::NotBuilt("IdleMission::MarkAsDirty"); }  // his next wish asks the server first
  virtual void Evaluate(Engine::Callback<void()> /*evaluated*/) { Engine::NotBuilt("IdleMission::Evaluate"); }
  Engine::Event<> OnMissionUpdated;  // the mission has been evaluated

 protected:
  IdleMission() = default;
};

}  // namespace Quib
