#pragma once

#include <string>

#include "engine/core/Object.h"

namespace Quib {

// The game's side of the player's inventory.
class InventoryFacade : public Engine::Object {
 public:
  struct CurrencyFilter {
    int32_t Gold = 0, Gem = 0, Trophy = 0, Mask = 0;
    std::string GoldId, GemId, TrophyId, MaskId;
  };
  struct TokenFilter {
    int32_t Tickets = 0, GoldenTickets = 0, CampaignEnergy = 0;
    std::string CampaignEnergyId;
  };
  struct PlayerExperienceFilter {
    int32_t Level = 0;
  };
  CurrencyFilter Currency;
  TokenFilter Token;
  PlayerExperienceFilter PlayerExperience;

  virtual int32_t GetItemQuantity(const std::string& gameItemId) const;  // 0 when the player has none
};

}  // namespace Quib
