#pragma once

namespace Quib {

struct GetRecommendendAlliancesMessage {};  // the player wants to see other alliances

}  // namespace Quib
