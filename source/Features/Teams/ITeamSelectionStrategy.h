#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

class CharacterDataInfo;
class RosterFilterSets;

// Who can be chosen for a team, and who of them is listed.
struct ITeamSelectionStrategy {
  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;
  virtual ~ITeamSelectionStrategy() = default;

  virtual const Characters& RestrictedCharacters() const = 0;     // who can be
  virtual const RosterFilterSets& CachedFilterSets() const = 0;   // by what they can be filtered
  virtual void ApplyFilter(std::optional<Characters> found) = 0;  // none: no filter is on
  virtual const std::optional<Characters>& FilteredCharacters() const = 0;
  virtual Engine::Event<>& OnApplyFilter() = 0;
};

}  // namespace Quib
