#pragma once

#include <memory>

#include "sdk/ads/events/FpsRecorders.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix::Ads {

// Tells recorders of each frame. Once it is among the service behaviours, the events of banners say how smoothly the
// game ran under them.
class FpsReporter : public AbstractServiceBehaviour {
 public:
  using BannerRecorder = BinaryRecorder<IntervalFpsRecorder, WelfordRecorder>;

  FpsReporter& RegisterRecorder(std::shared_ptr<IFpsRecorder> recorder);
  FpsReporter& UnregisterRecorder(const std::shared_ptr<IFpsRecorder>& recorder);
  FpsReporter& ClearRecorders();

  void StartBanner();                           // in place of the one before
  std::shared_ptr<BannerRecorder> EndBanner();  // null: there was none

  int32_t Priority() const override { return 140; }
  void Update() override;

 private:
  std::vector<std::shared_ptr<IFpsRecorder>> _recorders;
  std::shared_ptr<BannerRecorder> _banner;
};

}  // namespace Kestrix::Ads
