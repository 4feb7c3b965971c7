#pragma once

#include <optional>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GlobalTimeFacade;
class LocalizationService;
class PlayerScheduledPeriodicReward;
enum class ELocalNotificationCategory : int32_t;

// One energy in the top bar: "3/10", or the time until the next one when there is none.
class BattleEnergyItem {
 public:
  const std::string& Value() const { return _value; }  // empty until the next update
  bool IsCountingDown() const { return _refillTime.has_value(); }

  // periodic: how the energy refills; null for the war's energy, whose times the GameEnergyService knows.
  void UpdateValue(const GlobalTimeFacade& time, PlayerScheduledPeriodicReward* periodic, int32_t available,
                   int32_t total);
  void UpdateTimer(const GlobalTimeFacade& time, LocalizationService& localizationService);  // each frame

 private:
  static int64_t RefillTime(const PlayerScheduledPeriodicReward* periodic);
  void CorrectRefillClock(const GlobalTimeFacade& time, PlayerScheduledPeriodicReward& periodic, bool isFull);

  std::string _value;
  std::optional<int64_t> _refillTime;  // the server time of the next refill, while there is no energy
  bool _isCapped = false;              // the energy was full at the last update
};

// The energies that battles cost: for daily battles, campaigns and wars. A notification tells the player when one is
// full.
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
