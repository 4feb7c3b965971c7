#pragma once

#include "protocol/endpoints/player.h"
#include "protocol/player_accounts.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

// A service that requests the player's data, as that of any feature does.
struct SomeService : IClientSubService {
  using IClientSubService::IClientSubService;
  void Initialize() override {}
  void Request(const CallRules& rules = {.Group = EServiceErrorGroup::PlayerProfile}) {
    Call<Client::GetPlayer>(Client::TPlayer(), rules, [this] { ++Responses; }, [this] { ++Failures; });
  }
  int32_t Responses = 0, Failures = 0;
};

}  // namespace Quib
