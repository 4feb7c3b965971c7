#pragma once

#include "source/Features/InfoPopups/InfoPage.h"

namespace Quib {

// Returns what all pages about a crate have in common: what it is, and what it may contain.
InfoPage PageOf(const std::shared_ptr<GICrate>& crate);

// Returns whether the battle for the crate has rules of its own. If so, another UI state shows the popup.
bool HasBrawlRules(const std::shared_ptr<GICrate>& crate);

}  // namespace Quib
