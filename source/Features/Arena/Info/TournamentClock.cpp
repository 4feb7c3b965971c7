#include "source/Features/Arena/Info/TournamentClock.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

TournamentClock::TournamentClock(const ArenaTournamentInfo& tournament) {
  const float remaining = tournament.GetRemainingSecondsToChangeState(The<GlobalTimeFacade>()->ServerTime());
  const bool isAnnounced = The<ArenaTournamentFacade>()->GetState(tournament) == ETournamentState::Preview;
  End = tournament.GetNextStateTime();
  IsShown = ArenaTournamentFacade::IsInTimeLimitToShowTimer(remaining);
  Label = Localized(isAnnounced ? "arena_info_timer_starts_in" : "arena_info_timer_ends_in");
}

}  // namespace Quib
