#pragma once

#include "sdk/analytics/AnalyticsPackage.h"

namespace Kestrix::VideoStreaming {

// Reports the player's actions on a video, each with the previous one. All times are in seconds of the video.
class VideoStreamingAnalyticsApi : public Engine::Object {
 public:
  void SetVideoInfo(const std::string& videoUrl, double videoLength);
  void TrackVideoAction(const std::string& actionType, std::optional<double> videoTimestamp,
                        const Analytics::Text& interactionObject = {}) {
    Track(actionType, videoTimestamp, {}, interactionObject);
  }
  void TrackVideoScrub(double videoTimestamp, double previousVideoTimestamp) {
    const bool isForward = videoTimestamp > previousVideoTimestamp;
    Track(isForward ? "forward" : "rewind", videoTimestamp, previousVideoTimestamp, {});
  }
  void TrackVideoFinish(double videoTimestamp) { TrackVideoAction("finish", videoTimestamp); }
  void TrackVideoStart();  // sent only for the first video after the start of the application
  void TrackVideoRestart(double videoTimestamp);

 private:
  void Track(const std::string& actionType, std::optional<double> time, std::optional<double> earlierTime,
             const Analytics::Text& interactionObject);

  bool _hasStarted = false;
  int32_t _visualisation = 0;  // the number of reported starts and restarts
  std::string _videoUrl, _videoLength;
  Engine::Any _previousAction, _previousTime;  // texts; empty before the first action
};

}  // namespace Kestrix::VideoStreaming
