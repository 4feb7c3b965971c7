#include "source/Game/Inventory/Items/PlayerItemKinds.h"

#include "engine/core/Error.h"
#include "protocol/deliveries.h"
#include "protocol/player_characters.h"
#include "protocol/player_items.h"
#include "protocol/prices.h"
#include "protocol/profile_requests.h"
#include "protocol/scheduled_rewards.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/Models/GIBank.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"

namespace Quib {

PlayerItemCharacter::PlayerItemCharacter(const Client::TPlayerCharacter& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::Character, record.Quantity, record.ClientData),
      Quality(record.Quality),
      Level(record.Level),
      EvolutionLevel(record.Evolution),
      CurrentLevelExperience(record.CurrentLevelExperience),
      TotalExperience(record.TotalExperience),
      ActivatedPromotionLevel(record.PromotionLevel) {}

std::string PlayerItemCharacter::ToString() const {
  return StringUtils::TryFormat(
      "[PlayerItemCharacter: Quality={0}, Level={1}, CurrentLevelExperience={2}, TotalExperience={3}, "
      "PromotionLevel={4}, Base={5}]",
      Quality, Level, CurrentLevelExperience, TotalExperience, ActivatedPromotionLevel, PlayerItem::ToString());
}

PlayerItemExperience::PlayerItemExperience(const Client::TPlayerAccountProgression& record)
    : PlayerItemOf(record.Id, record.Id, EPlayerItemType::Experience, 0),
      CurrentLevelExperience(record.CurrentLevelExperience),
      TotalExperience(record.TotalExperience),
      Level(record.Level) {}

void PlayerItemExperience::Copy(const PlayerModel& newItem) {
  const int32_t before = CurrentLevelExperience;
  PlayerItemOf::Copy(newItem);
  if (dynamic_cast<const PlayerItemExperience*>(&newItem)) Quantity = CurrentLevelExperience - before;
}

PlayerItemBank::PlayerItemBank(const Client::TPlayerBank& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::Bank, record.Quantity, record.ClientData),
      Level(record.Level) {}

std::shared_ptr<GIBank> PlayerItemBank::GameItem() const { return GetGameItem<GIBank>(); }

PlayerItemGameEnergy::PlayerItemGameEnergy(const Client::TPlayerEnergyEntry& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::GameEnergy, record.CurrentAmount),
      CapOverride(record.CapOverride),
      LastUpdate(record.LastUpdate) {}

int32_t PlayerItemGameEnergy::GetGameEnergyCap(const PlayerItem* playerItem) {
  auto energy = dynamic_cast<const PlayerItemGameEnergy*>(playerItem);
  auto gameItem = energy ? energy->GetGameItem<GIGameEnergy>() : nullptr;
  return gameItem ? gameItem->RechargeCap() : -1;
}

PlayerScheduledPeriodicReward::PlayerScheduledPeriodicReward(const Client::TScheduledPeriodicReward& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::ScheduledPeriodicReward, record.Quantity,
                   record.ClientData),
      LastUpdate(record.LastUpdate) {}

std::string PlayerScheduledPeriodicReward::ToString() const {
  return StringUtils::TryFormat("[PlayerScheduledPeriodicReward: LastUpdate={0}, Base={1}]", LastUpdate,
                                PlayerItem::ToString());
}

PlayerItemDeliverySlot::PlayerItemDeliverySlot(const Client::TPlayerDeliverySlot& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::DeliverySlot, record.Quantity, record.ClientData),
      NextDeliveryTime(record.NextDeliveryTime),
      StoredCrate(record.StoredCrate) {}

PlayerItemPaymentCounter::PlayerItemPaymentCounter(const Client::TPlayerCounterPlayerPayment& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::PaymentCounter, record.Quantity, record.ClientData),
      Value(int32_t(record.Value)),
      ZeroValue(int32_t(record.ZeroValue)),
      CounterNextReset(record.CounterNextReset) {}

void PlayerItemPaymentCounter::Copy(const PlayerModel& newItem) {
  if (!dynamic_cast<const PlayerItemPaymentCounter*>(&newItem)) {
    throw Engine::ArgumentError("Received PlayerModel is not a PaymentCounter.");
  }
  PlayerItemOf::Copy(newItem);
}

std::string PlayerItemPaymentCounter::ToString() const {
  return StringUtils::TryFormat("[PlayerItemPaymentCounter: Value={0}, ZeroValue={1}, CounterNextReset={2}]", Value,
                                ZeroValue, CounterNextReset);
}

}  // namespace Quib
