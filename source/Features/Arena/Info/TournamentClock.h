#pragma once

#include <string>

namespace Quib {

class ArenaTournamentInfo;

// The next change of a tournament's state, as its popup tells it.
struct TournamentClock {
  explicit TournamentClock(const ArenaTournamentInfo& tournament);
  int64_t End;        // server time
  bool IsShown;       // it is near enough to count the days
  std::string Label;  // localized: what happens then
};

}  // namespace Quib
