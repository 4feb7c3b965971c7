#pragma once

#include <memory>

#include "sdk/ads/events/FpsRecorders.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix::Ads {

// Passes the frame times to the recorders. If it is among the service behaviours, the event for a banner's end contains
// the frame rate during the banner.
class FpsReporter : public AbstractServiceBehaviour {
 public:
  using BannerRecorder = BinaryRecorder<IntervalFpsRecorder, WelfordRecorder>;

  FpsReporter& RegisterRecorder(std::shared_ptr<IFpsRecorder> recorder);
  FpsReporter& UnregisterRecorder(const std::shared_ptr<IFpsRecorder>& recorder);
  FpsReporter& ClearRecorders();

  void StartBanner();                           // replaces the previous one
  std::shared_ptr<BannerRecorder> EndBanner();  // null: there was none

  int32_t Priority() const override { return 140; }
  void Update() override;

 private:
  std::vector<std::shared_ptr<IFpsRecorder>> _recorders;
  std::shared_ptr<BannerRecorder> _banner;
};

}  // namespace Kestrix::Ads
