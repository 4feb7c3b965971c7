#include "sdk/videostreaming/VideoStreamingAnalyticsApi.h"

#include "engine/core/DateTime.h"
#include "sdk/core/Providers.h"

namespace Kestrix::VideoStreaming {

static Engine::Any TimeText(std::optional<double> seconds) {
  return seconds ? Engine::Any(Engine::TimeSpan::Seconds(*seconds).Text("hh:mm:ss")) : Engine::Any();
}

void VideoStreamingAnalyticsApi::SetVideoInfo(const std::string& videoUrl, double videoLength) {
  _videoUrl = videoUrl;
  _videoLength = TimeText(videoLength).ToText();
}

void VideoStreamingAnalyticsApi::TrackVideoStart() {
  if (std::exchange(_hasStarted, true)) return;
  ++_visualisation;
  TrackVideoAction("start", 0);
}

void VideoStreamingAnalyticsApi::TrackVideoRestart(double videoTimestamp) {
  ++_visualisation;
  TrackVideoAction("restart", videoTimestamp);
}

void VideoStreamingAnalyticsApi::Track(const std::string& actionType, std::optional<double> time,
                                       std::optional<double> earlierTime, const Analytics::Text& interactionObject) {
  const auto& funnel = *Analytics::AnalyticsPackage::FunnelTrackingApi;
  const Analytics::Parameters parameters{
      {"user_id", KestrixServiceFactory::GetService<UserIdProvider>().UserId.Get()},
      {"video_id", _videoUrl},
      {"action_type", actionType},
      {"action_object", interactionObject ? Engine::Any(*interactionObject) : Engine::Any()},
      {"video_timestamp", TimeText(time)},
      {"prev_video_timestamp", TimeText(earlierTime)},
      {"visualization_number", _visualisation},
      {"category_id", funnel.ScreenCategory()},
      {"subcategory_id", funnel.ScreenSubcategory()},
      {"prev_action_type", std::exchange(_previousAction, actionType)},
      {"prev_action_timestamp", std::exchange(_previousTime, TimeText(time))},
      {"video_length", _videoLength},
      {"video_link", _videoUrl},
      {"flow_name", funnel.FunnelName()},
      {"flow_order", funnel.FunnelOrder()}};
  Analytics::AnalyticsPackage::AnalyticsEventApi->TrackCustomEvent("brisomi.video_action", parameters,
                                                                   Analytics::EventPriority::High);
}

}  // namespace Kestrix::VideoStreaming
