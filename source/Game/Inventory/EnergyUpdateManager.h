#pragma once

#include <memory>
#include <optional>

#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class GIGameEnergy;
class GlobalTimeFacade;
class PlayerItemGameEnergy;

// One of the player's energies. Calculates its refills without asking the server.
class EnergyUpdateManager : public Engine::Object {
 public:
  EnergyUpdateManager(std::shared_ptr<GIGameEnergy> energy, Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  const PlayerItemGameEnergy& PlayerItem() const { return *_playerItem; }  // after the first Reset
  const GIGameEnergy& Energy() const { return *_energy; }
  // When the energy will be full, in server time. Empty if it was full at the last Reset, or never refills.
  std::optional<int64_t> FillTimestamp() const { return _fillTimestamp; }

  void Reset(std::shared_ptr<PlayerItemGameEnergy> playerItem);  // call it after each change of the item
  Engine::Event<> OnEnergyUpdateCallback;

 private:
  void Refill();
  void WaitForRefill();

  std::shared_ptr<PlayerItemGameEnergy> _playerItem;
  std::shared_ptr<GIGameEnergy> _energy;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  ServerAlarm _nextRefill{Engine::Bind<&EnergyUpdateManager::Refill>(this)};
  std::optional<int64_t> _fillTimestamp;
};

}  // namespace Quib
