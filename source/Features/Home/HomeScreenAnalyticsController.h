#pragma once

#include "framework/Locator/Singleton.h"
#include "source/Game/Analytics/BaseAnalyticsController.h"

namespace Quib {

class HomeScreenAnalyticsController : public BaseAnalyticsController,
                                      public Morvent::Singleton<HomeScreenAnalyticsController> {
 public:
  void TrackHomeOnEnter() const;
  static void TrackStoreTotem();  // the player has opened the store by tapping its house

 private:
  friend Morvent::Singleton<HomeScreenAnalyticsController>;
  HomeScreenAnalyticsController() : BaseAnalyticsController("HOME") {}
};

}  // namespace Quib
