#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace Quib {

class GameEnergyService;

// Schedules a notification for the time when an energy is full, if an event that uses the energy still runs then.
class GameEnergyNotificationManager {
 public:
  using Ends = std::map<std::string, int64_t>;  // by energy: until when it can be used, server time in milliseconds
  // Each feature with such events registers a function that adds them:
  //   static const GameEnergyNotificationManager::Events _events(&AddCampaignEvents);
  struct Events {
    explicit Events(void (*addEnds)(Ends& ends)) { All().push_back(addEnds); }
  };
  static void AddEnd(Ends& ends, const std::string& energyId, int64_t end);  // keeps the latest end of each energy

  void Update(const GameEnergyService& energies);

 private:
  static std::vector<void (*)(Ends&)>& All();
};

}  // namespace Quib
