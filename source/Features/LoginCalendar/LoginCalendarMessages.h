#pragma once

namespace Quib {

struct ExpiredCalendarPopupCloseMessage {};  // the player knows that his calendar has expired: time for another one

}  // namespace Quib
