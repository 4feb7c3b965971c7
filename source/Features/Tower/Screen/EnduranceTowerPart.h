#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class EnduranceTowerEventInfo;

// Base of the parts of a tower's screen. While they are shown, a link may open another tower. If the context isn't a
// tower, the last one stays.
class EnduranceTowerPart : public ViewModelOf<EnduranceTowerEventInfo> {
 public:
  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override;
  DESCRIBED(EnduranceTowerPart)
};

}  // namespace Quib
