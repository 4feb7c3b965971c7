#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace Quib {

class GameEnergyService;

// Reminds the player that an energy is full, if it is still of use then: some are only taken by events.
class GameEnergyNotificationManager {
 public:
  using Ends = std::map<std::string, int64_t>;  // until when each energy is of use, server time in milliseconds
  // Each feature with such events adds theirs:
  //   static const GameEnergyNotificationManager::Events _events(&AddCampaignEvents);
  struct Events {
    explicit Events(void (*addEnds)(Ends& ends)) { All().push_back(addEnds); }
  };
  static void AddEnd(Ends& ends, const std::string& energyId, int64_t end);  // of several the last one counts

  void Update(const GameEnergyService& energies);

 private:
  static std::vector<void (*)(Ends&)>& All();
};

}  // namespace Quib
