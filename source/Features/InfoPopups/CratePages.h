#pragma once

#include "source/Features/InfoPopups/InfoPage.h"

namespace Quib {

// What all pages say that tell of a crate: what it is, and what may be inside.
InfoPage PageOf(const std::shared_ptr<GICrate>& crate);

// Such a battle's rules are told in a UI state of their own, whose closing nobody counts.
bool HasBrawlRules(const std::shared_ptr<GICrate>& crate);

}  // namespace Quib
