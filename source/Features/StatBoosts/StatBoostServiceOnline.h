#pragma once

#include "engine/core/Error.h"
#include "source/Battle/BattleInstanceData.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// How far the player has come in strengthening groups of his characters, and what each one gains by it.
class StatBoostPlayerInfo {
 public:
  Battle::StatBoosts GetCharacterBoosts(const std::string& /*characterId*/) const {
    Engine::NotBuilt("StatBoostPlayerInfo::GetCharacterBoosts");
  }
};

// What groups of characters can be strengthened for, and the player's side of it.
class StatBoostServiceOnline : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  std::shared_ptr<StatBoostPlayerInfo> GetPlayerInfo() const {  // none until it has come
    Engine::NotBuilt("StatBoostServiceOnline::GetPlayerInfo");
  }
};

}  // namespace Quib
