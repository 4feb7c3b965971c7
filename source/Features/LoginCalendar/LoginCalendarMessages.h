#pragma once

namespace Quib {

// The player has closed the popup about an expired calendar, so another one may be shown.
struct ExpiredCalendarPopupCloseMessage {};

}  // namespace Quib
