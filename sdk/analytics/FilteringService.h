#pragma once

#include <mutex>
#include <unordered_set>

#include "sdk/analytics/AnalyticsRemoteConfig.h"

namespace Kestrix::Analytics {

// Decides which events are recorded. While filtering is enabled, these are the ones that the publisher always needs and
// those on a list: the publisher's remote list, or without one the names added by the game. Thread-safe.
class FilteringService : public Engine::Object {
 public:
  explicit FilteringService(const AnalyticsRemoteConfig& config) : _config(config) {}
  bool FilteringEnabled() const;
  void SetFilteringEnabled(bool isEnabled);
  bool ShouldTrackEvent(const std::string& eventName);
  void AddEventsToTrack(const std::vector<std::string>& eventNames);  // ignored while there is a remote list

 private:
  const AnalyticsRemoteConfig& _config;
  mutable std::mutex _lock;  // protects all members below
  bool _isEnabled = false;
  bool _canAddEvents = true;  // there was no remote list when it last looked
  std::unordered_set<std::string> _addedEvents;
};

}  // namespace Kestrix::Analytics
