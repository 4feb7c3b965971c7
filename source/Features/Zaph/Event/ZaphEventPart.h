#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Zaph/ZaphEventInfo.h"

namespace Quib {

// Base of the parts of an event's screens. While they are shown, a link may lead to another event.
class ZaphEventPart : public ViewModelOf<ZaphEventInfo> {
 public:
  void ResetData(const Engine::Any& data) override;
  DESCRIBED(ZaphEventPart)
};

}  // namespace Quib
