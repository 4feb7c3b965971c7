#pragma once

#include "framework/Locator/Singleton.h"
#include "source/Game/Analytics/BaseAnalyticsController.h"

namespace Quib {

class MissionsAnalyticsController : public BaseAnalyticsController,
                                    public Morvent::Singleton<MissionsAnalyticsController> {
 public:
  void TrackIdleMissionOnEnter() const;

 private:
  friend Morvent::Singleton<MissionsAnalyticsController>;
  MissionsAnalyticsController();
};

}  // namespace Quib
