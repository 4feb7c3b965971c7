#include "source/Game/Inventory/EnergyUpdateManager.h"

#include <algorithm>

#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

EnergyUpdateManager::EnergyUpdateManager(std::shared_ptr<GIGameEnergy> energy,
                                         Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _energy(std::move(energy)), _globalTimeFacade(std::move(globalTimeFacade)) {}

void EnergyUpdateManager::Reset(std::shared_ptr<PlayerItemGameEnergy> playerItem) {
  _playerItem = std::move(playerItem);
  WaitForRefill();
  _fillTimestamp.reset();
  const int64_t missing = int64_t(_energy->RechargeCap()) - _playerItem->Quantity;
  const int64_t step = _energy->RechargeAmount(), period = _energy->RechargePeriod();
  if (missing > 0 && step > 0 && period > 0) {
    _fillTimestamp = _playerItem->LastUpdate + period * ((missing + step - 1) / step);
  }
  OnEnergyUpdateCallback.Raise();
}

void EnergyUpdateManager::WaitForRefill() {
  const int64_t period = _energy->RechargePeriod();
  if (period <= 0) return;
  const int64_t now = _globalTimeFacade->ServerTime(), left = _playerItem->LastUpdate + period - now;
  _nextRefill.Set(now + (left < 1 || left > period ? period : left));
}

void EnergyUpdateManager::Refill() {  // adds all missed periods at once: the device may have slept
  const int64_t now = _globalTimeFacade->ServerTime(), period = _energy->RechargePeriod();
  if (period <= 0) return;  // a newer catalogue has ended the refills
  const int64_t periods = std::max<int64_t>(1, (now - _playerItem->LastUpdate) / period);
  const int64_t refilled = _playerItem->Quantity + periods * _energy->RechargeAmount();
  const int32_t cap = _energy->RechargeCap();
  if (_playerItem->Quantity < cap) _playerItem->Quantity = int32_t(std::min<int64_t>(cap, refilled));
  _playerItem->LastUpdate = std::min(now, _playerItem->LastUpdate + periods * period);
  WaitForRefill();
  OnEnergyUpdateCallback.Raise();
}

}  // namespace Quib
