#include "sdk/analytics/FilteringService.h"

namespace Kestrix::Analytics {

static constexpr std::string_view _mandatoryEvents[] = {"sys.install",
                                                        "sys.app_open",
                                                        "sys.user_id",
                                                        "sys.gti",
                                                        "sys.payment",
                                                        "sys.install_time",
                                                        "sys.push_enabled",
                                                        "sys.push_token_received",
                                                        "sys.push_message_clicked",
                                                        "core.player_consent",
                                                        "sys.standard_properties"};

// Searches the list for a whole name, regardless of the separators.
static bool HasName(std::string_view list, std::string_view name) {
  auto isOfName = [&](size_t place) {
    return place < list.size() && (std::isalnum(uint8_t(list[place])) || list[place] == '_' || list[place] == '.');
  };
  if (name.empty()) return false;
  for (size_t at = list.find(name); at != std::string_view::npos; at = list.find(name, at + 1)) {
    if (!isOfName(at - 1) && !isOfName(at + name.size())) return true;
  }
  return false;
}

bool FilteringService::FilteringEnabled() const {
  std::lock_guard lock(_lock);
  return _isEnabled;
}
void FilteringService::SetFilteringEnabled(bool isEnabled) {
  std::lock_guard lock(_lock);
  _isEnabled = isEnabled;
}

bool FilteringService::ShouldTrackEvent(const std::string& eventName) {
  std::lock_guard lock(_lock);
  if (!_isEnabled || std::ranges::find(_mandatoryEvents, eventName) != std::end(_mandatoryEvents)) return true;
  std::string remoteList = _config.FilteringEventsToTrack;
  _canAddEvents = remoteList.empty();
  if (_canAddEvents) return _addedEvents.contains(eventName);
  _addedEvents.clear();
  return HasName(remoteList, eventName);
}

void FilteringService::AddEventsToTrack(const std::vector<std::string>& eventNames) {
  std::lock_guard lock(_lock);
  if (_canAddEvents) _addedEvents.insert(eventNames.begin(), eventNames.end());
}

}  // namespace Kestrix::Analytics
