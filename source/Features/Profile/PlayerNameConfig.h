#pragma once

#include "protocol/account_progress.h"

namespace Quib {

namespace Client {
struct TGetPlayerNameStatusResponse;
}

// How often players may change their names, and at what price.
class PlayerNameConfig {
 public:
  PlayerNameConfig(const Client::TGameNameConfig& config, const Client::TGetPlayerNameStatusResponse& status,
                   int64_t now);

  int32_t AllowedNameChanges = 0;  // within a period
  int32_t CurrentNameChanges = 0;  // within the current period
  int64_t ResetPeriod = 0;         // milliseconds; 0: the count is never reset
  int64_t TimeToReset = 0;         // server time at which the next period begins; 0: there is none

  // The price of the next change. After the end of the price list its last entry applies.
  const std::vector<Client::TQuantifiedGameItemReference>& GetCurrentChangeCost() const;
  bool IsOutdated(int64_t now) const;  // a new period has begun, so the count is out of date

  static int64_t NextReset(int64_t firstChange, int64_t period, int64_t now);

 private:
  Client::TQuantifiedGameItemReferenceCurve _costCurve;
};

}  // namespace Quib
