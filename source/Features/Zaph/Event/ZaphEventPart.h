#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Zaph/ZaphEventInfo.h"

namespace Quib {

// A part of a boss's screens. A link may lead from one boss to another while it shows.
class ZaphEventPart : public ViewModelOf<ZaphEventInfo> {
 public:
  void ResetData(const Engine::Any& data) override;
  DESCRIBED(ZaphEventPart)
};

}  // namespace Quib
