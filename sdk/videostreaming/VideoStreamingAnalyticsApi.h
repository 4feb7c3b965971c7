#pragma once

#include "sdk/analytics/AnalyticsPackage.h"

namespace Kestrix::VideoStreaming {

// Tells what is done with a video, and after what. All times are seconds of the video.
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
  void TrackVideoStart();  // the first one alone, as long as the application runs
  void TrackVideoRestart(double videoTimestamp);

 private:
  void Track(const std::string& actionType, std::optional<double> time, std::optional<double> earlierTime,
             const Analytics::Text& interactionObject);

  bool _hasStarted = false;
  int32_t _visualisation = 0;  // how often a video has begun
  std::string _videoUrl, _videoLength;
  Engine::Any _previousAction, _previousTime;  // texts, none before the first
};

}  // namespace Kestrix::VideoStreaming
