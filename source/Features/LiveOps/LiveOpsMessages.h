#pragma once

#include <string>
#include "engine/core/Type.h"

namespace Quib {
ENUM(EUpdateEventFlag, Alliance = 1, Campaign = 2, All = 3);
FLAGS(EUpdateEventFlag)

struct LiveOpsEventsUpdatedMessage {
  EUpdateEventFlag EventsGroup = EUpdateEventFlag::All;
  bool HasFlag(EUpdateEventFlag flag) const { return int32_t(EventsGroup & flag) != 0; }
};
struct UpdateMerchandisingSlotsMessage {
  std::string OfferId;  // the offer whose icon disappears; empty: all icons are updated
};

}  // namespace Quib
