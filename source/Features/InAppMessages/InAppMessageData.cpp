#include "source/Features/InAppMessages/InAppMessageData.h"

#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

bool InAppMessageData::IsEndDateStillValid(const GlobalTimeFacade& time) const {
  return !Message->EndDate || time.GetDifferenceInSeconds(EndDateTimestamp) > 0;
}

}  // namespace Quib
