#pragma once

#include "source/Game/Inventory/Items/PlayerItem.h"

// The kinds of items that have a few fields of their own. Times are the server's, in milliseconds.
namespace Quib {

namespace Client {
struct TPlayerAccountProgression;
struct TPlayerBank;
struct TPlayerCharacter;
struct TPlayerCounterPlayerPayment;
struct TPlayerDeliverySlot;
struct TPlayerEnergyEntry;
struct TScheduledPeriodicReward;
}  // namespace Client
class GIBank;

class PlayerItemCharacter : public PlayerItemOf<PlayerItemCharacter> {
 public:
  int32_t Quality = 0, Level = 0, EvolutionLevel = 0;
  int32_t CurrentLevelExperience = 0, TotalExperience = 0;
  int32_t ActivatedPromotionLevel = 0;

  PlayerItemCharacter() { Type = EPlayerItemType::Character; }
  explicit PlayerItemCharacter(const Client::TPlayerCharacter& record);
  std::string ToString() const override;
};

// The player's own level.
class PlayerItemExperience : public PlayerItemOf<PlayerItemExperience> {
 public:
  int32_t CurrentLevelExperience = 0, TotalExperience = 0;
  int16_t Level = 0;

  explicit PlayerItemExperience(const Client::TPlayerAccountProgression& record);
  void Copy(const PlayerModel& newItem) override;  // sets Quantity to the experience gained within the level
};

// A building in which crates are opened.
class PlayerItemBank : public PlayerItemOf<PlayerItemBank> {
 public:
  int16_t Level = 0;
  Kept<bool> HadCrateStolen;  // until the player brings another crate, or opens one

  explicit PlayerItemBank(const Client::TPlayerBank& record);
  std::shared_ptr<GIBank> GameItem() const;
};

// An energy as it was at its last refill. The GameEnergyService refills it as time goes by.
class PlayerItemGameEnergy : public PlayerItemOf<PlayerItemGameEnergy> {
 public:
  int32_t CapOverride = 0;
  int64_t LastUpdate = 0;

  explicit PlayerItemGameEnergy(const Client::TPlayerEnergyEntry& record);
  // The amount up to which the energy refills itself; -1 if the item isn't an energy.
  static int32_t GetGameEnergyCap(const PlayerItem* playerItem);
};

class PlayerScheduledPeriodicReward : public PlayerItemOf<PlayerScheduledPeriodicReward> {
 public:
  int64_t LastUpdate = 0;  // when the player last got it

  explicit PlayerScheduledPeriodicReward(const Client::TScheduledPeriodicReward& record);
  std::string ToString() const override;
};

// A place where new crates arrive.
class PlayerItemDeliverySlot : public PlayerItemOf<PlayerItemDeliverySlot> {
 public:
  int64_t NextDeliveryTime = 0;
  std::string StoredCrate;  // "" if there is none

  explicit PlayerItemDeliverySlot(const Client::TPlayerDeliverySlot& record);
};

// How often the player has bought a product.
class PlayerItemPaymentCounter : public PlayerItemOf<PlayerItemPaymentCounter> {
 public:
  int32_t Value = 0, ZeroValue = 0;  // ZeroValue: what Value was at the last reset
  int64_t CounterNextReset = 0;      // 0 or less: never

  explicit PlayerItemPaymentCounter(const Client::TPlayerCounterPlayerPayment& record);
  void Copy(const PlayerModel& newItem) override;  // throws ArgumentError for another kind
  std::string ToString() const override;
};

}  // namespace Quib
