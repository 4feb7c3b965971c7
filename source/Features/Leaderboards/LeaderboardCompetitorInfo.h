#pragma once

#include <optional>
#include <string>

#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Alliance/AllianceWords.h"

namespace Quib {

struct BaseCompetitorInfo {
  std::string Id, Name, Title;
  int32_t Level = 0, Score = 0;
};

struct LeaderboardAllianceInfo {
  std::string Id, Name, Label;  // Label: the tag of an alliance; "": it has none
  AllianceFlagSourceAndPaletteAssetIds FlagAssetIds;

  std::string FormattedName() const { return AllianceWords::Name(Label, Name, '\n'); }
};

// A player who is ranked, as a row of a leaderboard.
struct LeaderboardCompetitorInfo : BaseCompetitorInfo {
  std::optional<LeaderboardAllianceInfo> AllianceInfo;  // none: the competitor is in no alliance
  int32_t Position = 0;                                 // from 1
  bool IsCurrentPlayer = false;
};

}  // namespace Quib
