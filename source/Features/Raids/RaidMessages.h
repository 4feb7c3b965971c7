#pragma once

namespace Quib {

struct TownRaidStatusMessage {};  // a raid or a revenge has begun or is over; tutorials may wait for it

}  // namespace Quib
