#pragma once

#include "engine/core/Error.h"

namespace Quib {

namespace Client {
struct TMissionsEvaluateResponse;
}
class MissionsService;

// The event in which characters collect rewards while they sit in their places. There is one, which each answer of the
// server brings up to date.
class IdleMission : public Engine::Object {
 public:
  // Sends the player's wishes through the service.
  IdleMission(const Client::TMissionsEvaluateResponse& /*answer*/, MissionsService& /*service*/) {
    Engine::NotBuilt("IdleMission");
  }
  void Update(const Client::TMissionsEvaluateResponse& /*answer*/) { Engine::NotBuilt("IdleMission::Update"); }
};

}  // namespace Quib
