#pragma once

#include <string>

namespace Quib {

class ArenaTournamentInfo;

// The next change of a tournament's state, as its popup shows it.
struct TournamentClock {
  explicit TournamentClock(const ArenaTournamentInfo& tournament);
  int64_t End;        // server time
  bool IsShown;       // the change is less than 99 days away
  std::string Label;  // localized: what changes then
};

}  // namespace Quib
