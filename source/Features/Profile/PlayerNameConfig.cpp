#include "source/Features/Profile/PlayerNameConfig.h"

#include "protocol/player_accounts.h"

namespace Quib {

PlayerNameConfig::PlayerNameConfig(const Client::TGameNameConfig& config,
                                   const Client::TGetPlayerNameStatusResponse& status, int64_t now)
    : AllowedNameChanges(config.AllowedNameChanges),
      CurrentNameChanges(status.CurrentChanges),
      ResetPeriod(config.CounterResetPeriod),
      TimeToReset(NextReset(status.FirstNameChangeTimestamp, ResetPeriod, now)),
      _costCurve(config.ScalingPrice) {}

int64_t PlayerNameConfig::NextReset(int64_t firstChange, int64_t period, int64_t now) {
  if (firstChange == 0 || period == 0) return 0;
  return firstChange + period * ((now - firstChange) / period + 1);
}

bool PlayerNameConfig::IsOutdated(int64_t now) const {
  return CurrentNameChanges != 0 && ResetPeriod != 0 && now >= TimeToReset;
}

const std::vector<Client::TQuantifiedGameItemReference>& PlayerNameConfig::GetCurrentChangeCost() const {
  static const std::vector<Client::TQuantifiedGameItemReference> nothing;
  const std::vector<Client::TQuantifiedGameItemReference>* last = &nothing;
  for (const auto& [changes, price] : _costCurve.PaymentItems) {  // ascending
    if (price.empty()) continue;
    if (changes == CurrentNameChanges) return price;
    last = &price;
  }
  return *last;
}

}  // namespace Quib
