#pragma once

#include "source/Features/InfoPopups/InfoPage.h"

namespace Quib {

// What all pages say that tell of a crate: what it is, and what may be inside.
InfoPage PageOf(const std::shared_ptr<GICrate>& crate);

// Whether the battle for the crate has rules of its own. Its popup is then another UI state.
bool HasBrawlRules(const std::shared_ptr<GICrate>& crate);

}  // namespace Quib
