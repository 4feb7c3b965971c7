#include "source/Game/TopBar/BattleEnergiesManager.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

// ---- One energy

static int64_t PeriodOf(const PlayerScheduledPeriodicReward& periodic) {
  const auto reward = periodic.GetGameItem<GIPeriodicReward>();
  return reward ? reward->RewardPeriod() : 0;
}

void BattleEnergyItem::UpdateValue(const GlobalTimeFacade& time, PlayerScheduledPeriodicReward* periodic,
                                   int32_t available, int32_t total) {
  const bool wasCountingDown = IsCountingDown();
  if (!wasCountingDown && periodic) CorrectRefillClock(time, *periodic, available >= total);
  if (available <= 0) {
    _refillTime = RefillTime(periodic);
    _isCapped = false;
    if (!wasCountingDown) _value.clear();  // UpdateTimer writes the time in the next frame
    return;
  }
  _refillTime.reset();
  _value = StringUtils::TryFormat("{0}/{1}", StringUtils::ToUnitPresentation(available, 4, 9999),
                                  StringUtils::ToUnitPresentation(total, 4, 9999));
}

// The server doesn't change LastUpdate while an energy is full. When the player spends some, the refill would seem
// overdue. So its period begins shortly after that.
void BattleEnergyItem::CorrectRefillClock(const GlobalTimeFacade& time, PlayerScheduledPeriodicReward& periodic,
                                          bool isFull) {
  const bool wasFull = std::exchange(_isCapped, isFull);
  if (isFull || !wasFull) return;
  const int64_t now = time.ServerTime();
  if (periodic.LastUpdate + PeriodOf(periodic) < now) periodic.LastUpdate = now + 5000;
}

int64_t BattleEnergyItem::RefillTime(const PlayerScheduledPeriodicReward* periodic) {
  if (periodic) return periodic->LastUpdate + PeriodOf(*periodic);
  const auto energies = Locator().Resolve<ClientServices>()->Get<GameEnergyService>();
  if (!energies) return 0;
  const std::string& id = Locator().Resolve<InventoryFacade>(true)->Token.WarEnergyId;
  return energies->GetLastEnergyUpdateTime(id) + int64_t(energies->GetEnergyRewardInterval(id));
}

void BattleEnergyItem::UpdateTimer(const GlobalTimeFacade& time, LocalizationService& localizationService) {
  if (!_refillTime) return;
  if (const float seconds = time.GetDifferenceInSeconds(*_refillTime); seconds > 0) {
    _value = TimeFormat::FormatTime(int32_t(seconds), localizationService);
  } else {
    _refillTime.reset();
    _value.clear();
  }
}

// ---- All of them

BattleEnergiesManager::BattleEnergiesManager()
    : _timeFacade(Locator().Resolve<GlobalTimeFacade>()),
      _localizationService(Locator().Resolve<LocalizationService>()) {}

void BattleEnergiesManager::UpdateDailyEnergy(const std::string& tokenId, int32_t available, int32_t total) {
  const auto periodic = GetPeriodicByRewardId(tokenId);
  DailyEnergyItem.UpdateValue(*_timeFacade, periodic.get(), available, total);
  ScheduleEnergyLocalNotification(periodic.get(), available, total, ELocalNotificationCategory::Energy);
}
void BattleEnergiesManager::UpdateCampaignEnergy(const std::string& tokenId, int32_t available, int32_t total) {
  const auto periodic = GetPeriodicByRewardId(tokenId);
  CampaignEnergyItem.UpdateValue(*_timeFacade, periodic.get(), available, total);
  ScheduleEnergyLocalNotification(periodic.get(), available, total, ELocalNotificationCategory::CampaignEnergy);
}
void BattleEnergiesManager::UpdateWarEnergy(const std::string& tokenId, int32_t available, int32_t total) {
  WarEnergyItem.UpdateValue(*_timeFacade, GetPeriodicByRewardId(tokenId).get(), available, total);
}

void BattleEnergiesManager::UpdateEnergyTimer() {
  for (auto* item : {&DailyEnergyItem, &CampaignEnergyItem, &WarEnergyItem}) {
    item->UpdateTimer(*_timeFacade, *_localizationService);
  }
}

std::shared_ptr<PlayerScheduledPeriodicReward> BattleEnergiesManager::GetPeriodicByRewardId(
    const std::string& rewardId) {
  const auto inventory = Locator().Resolve<InventoryFacade>(true);
  for (auto& periodic :
       inventory->GetItemsByType<PlayerScheduledPeriodicReward>(EPlayerItemType::ScheduledPeriodicReward)) {
    const auto reward = periodic->GetGameItem<GIPeriodicReward>();
    if (reward && reward->RewardItemId() == rewardId) return periodic;
  }
  return nullptr;
}

void BattleEnergiesManager::ScheduleEnergyLocalNotification(const PlayerScheduledPeriodicReward* periodic,
                                                            int32_t amount, int32_t cap,
                                                            ELocalNotificationCategory category) {
  auto device = Locator().Resolve<MobileFacade>();
  const auto reward = periodic ? periodic->GetGameItem<GIPeriodicReward>() : nullptr;
  if (!reward || amount >= cap || reward->RewardAmount() <= 0) return device->CancelNotification(category);
  const int64_t periods = (int64_t(cap) - amount + reward->RewardAmount() - 1) / reward->RewardAmount();
  device->ScheduleNotification(category, int32_t(periods * reward->RewardPeriod() / 1000));
}

}  // namespace Quib
