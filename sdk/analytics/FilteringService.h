#pragma once

#include <mutex>
#include <unordered_set>

#include "sdk/analytics/AnalyticsRemoteConfig.h"

namespace Kestrix::Analytics {

// Which events are recorded at all: while it is on, those that the publisher always needs, and those of a list. The
// list is the publisher's remote one; while there is none, what the game has added. Any thread.
class FilteringService : public Engine::Object {
 public:
  explicit FilteringService(const AnalyticsRemoteConfig& config) : _config(config) {}
  bool FilteringEnabled() const;
  void SetFilteringEnabled(bool isEnabled);
  bool ShouldTrackEvent(const std::string& eventName);
  void AddEventsToTrack(const std::vector<std::string>& eventNames);  // ignored while there is a remote list

 private:
  const AnalyticsRemoteConfig& _config;
  mutable std::mutex _lock;  // over all below
  bool _isEnabled = false;
  bool _canAddEvents = true;  // there was no remote list when it last looked
  std::unordered_set<std::string> _addedEvents;
};

}  // namespace Kestrix::Analytics
