#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class GICrate;

// Items of several kinds, each with tiers, and the selected one. Arrows lead to its neighbours: a step is 1 or -1.
template <class T>
class Ladder {
 public:
  using Kinds = std::vector<std::vector<T>>;  // each has at least one tier; the lowest comes first

  Ladder() = default;
  explicit Ladder(Kinds kinds) : _kinds(std::move(kinds)) {}

  bool IsEmpty() const { return _kinds.empty(); }
  const T& Current() const { return _kinds[_kind][_tier]; }  // must not be called if it is empty
  int32_t Kind() const { return int32_t(_kind); }
  int32_t Tier() const { return int32_t(_tier); }  // an index: 0 is the lowest
  int32_t KindCount() const { return int32_t(_kinds.size()); }
  int32_t TierCount() const { return IsEmpty() ? 0 : int32_t(_kinds[_kind].size()); }

  bool CanChangeKind(int32_t step) const { return IsIn(Kind() + step, KindCount()); }
  bool CanChangeTier(int32_t step) const { return IsIn(Tier() + step, TierCount()); }
  void ChangeKind(int32_t step) {  // keeps the tier, or takes the highest that the new kind has
    if (!CanChangeKind(step)) return;
    _kind = size_t(Kind() + step);
    GoToTier(Tier());
  }
  void ChangeTier(int32_t step) { GoToTier(Tier() + step); }
  void GoToTier(int32_t tier) { _tier = size_t(std::clamp(tier, 0, std::max(TierCount() - 1, 0))); }

 private:
  static bool IsIn(int32_t place, int32_t count) { return place >= 0 && place < count; }

  Kinds _kinds;
  size_t _kind = 0, _tier = 0;
};

// An event's crates by their names: "brawl_crate_12" is of the kind "brawl_crate", tier 12. Kinds stand in the order of
// their first crates; of two crates of the same tier the first is taken.
using CrateLadder = Ladder<std::shared_ptr<GICrate>>;
CrateLadder LadderOf(const std::vector<std::shared_ptr<GICrate>>& crates);

}  // namespace Quib
