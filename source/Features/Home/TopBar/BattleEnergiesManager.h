#pragma once

#include <optional>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GlobalTimeFacade;
class LocalizationService;
class PlayerScheduledPeriodicReward;
enum class ELocalNotificationCategory : int32_t;

// One energy in the bar: "3/10", or the time until there is some again.
class BattleEnergyItem {
 public:
  const std::string& Value() const { return _value; }  // "": nothing is known until the next update
  bool IsCountingDown() const { return _refillTime.has_value(); }

  // periodic: how it refills; null: as the energies' service tells of that of the wars.
  void UpdateValue(const GlobalTimeFacade& time, PlayerScheduledPeriodicReward* periodic, int32_t available,
                   int32_t total);
  void UpdateTimer(const GlobalTimeFacade& time, LocalizationService& localizationService);  // each frame

 private:
  static int64_t RefillTime(const PlayerScheduledPeriodicReward* periodic);
  void CorrectRefillClock(const GlobalTimeFacade& time, PlayerScheduledPeriodicReward& periodic, bool isFull);

  std::string _value;
  std::optional<int64_t> _refillTime;  // of the server, while there is none
  bool _isCapped = false;              // the energy was seen full
};

// The energies that battles take: of the day, of campaigns and of wars. The player is reminded when one is full again.
class BattleEnergiesManager : public Engine::Object {
 public:
  BattleEnergiesManager();

  BattleEnergyItem DailyEnergyItem, CampaignEnergyItem, WarEnergyItem;

  void UpdateDailyEnergy(const std::string& tokenId, int32_t available, int32_t total);
  void UpdateCampaignEnergy(const std::string& tokenId, int32_t available, int32_t total);
  void UpdateWarEnergy(const std::string& tokenId, int32_t available, int32_t total);
  void UpdateEnergyTimer();

  static std::shared_ptr<PlayerScheduledPeriodicReward> GetPeriodicByRewardId(const std::string& rewardId);
  static void ScheduleEnergyLocalNotification(const PlayerScheduledPeriodicReward* periodic, int32_t amount,
                                              int32_t cap, ELocalNotificationCategory category);

 private:
  Engine::Ref<GlobalTimeFacade> _timeFacade;
  Engine::Ref<LocalizationService> _localizationService;
};

}  // namespace Quib
