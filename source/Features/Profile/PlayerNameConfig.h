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

  int32_t AllowedNameChanges = 0;  // in a period
  int32_t CurrentNameChanges = 0;  // in this one
  int64_t ResetPeriod = 0;         // milliseconds; 0: the count never begins anew
  int64_t TimeToReset = 0;         // the server's time of the next period; 0: there is none

  // What the next change costs. Where the list of prices has ended, its last one holds.
  const std::vector<Client::TQuantifiedGameItemReference>& GetCurrentChangeCost() const;
  bool IsOutdated(int64_t now) const;  // the server has begun to count anew

  static int64_t NextReset(int64_t firstChange, int64_t period, int64_t now);

 private:
  Client::TQuantifiedGameItemReferenceCurve _costCurve;
};

}  // namespace Quib
