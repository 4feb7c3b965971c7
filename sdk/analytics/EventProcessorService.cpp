#include "sdk/analytics/EventProcessorService.h"

#include "sdk/core/BackgroundWork.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Analytics {

void EventProcessorService::RegisterEventProcessor(Engine::Ref<IEventProcessor> processor) {
  std::lock_guard lock(_lock);
  _processors.emplace(processor->Priority(), processor);
}

void EventProcessorService::ProcessEvent(const std::string& eventName, const Parameters& parameters) {
  if (!_isEnabled) return;
  EventProcess event{DateTimeExt::NowUnixTimeMillis(), eventName, parameters};
  KestrixServiceFactory::GetService<BackgroundWork>().ScheduleBackgroundWork(
      Engine::Callback<void()>(Engine::Bind(this, [this, event] { Process(event); })));
}

void EventProcessorService::Process(EventProcess event) {
  std::map<int32_t, Engine::Ref<IEventProcessor>> processors;
  {
    std::lock_guard lock(_lock);
    processors = _processors;
  }
  Engine::FrameClock::Guard("A processor of analytics events failed", [&] {
    for (const auto& [priority, processor] : processors) {
      if (processor) processor->Process(event);
    }
  });
}

std::string StandardizationEventProcessor::StandardizeString(const std::string& text) {
  std::string standardized = Engine::ToLower(text);
  std::ranges::replace(standardized, '.', '_');
  return standardized;
}

// If two keys become equal, the later value is used.
void StandardizationEventProcessor::StandardizeKeys(Engine::ValueMap& parameters,
                                                    std::string (*standardize)(const std::string& key)) {
  auto isStandard = [&](const auto& parameter) { return standardize(parameter.first) == parameter.first; };
  if (std::ranges::all_of(parameters, isStandard)) return;
  Engine::ValueMap standardized;
  for (const auto& [key, value] : parameters) standardized[standardize(key)] = value;
  parameters = std::move(standardized);
}

void StandardizationEventProcessor::Process(EventProcess& event) {
  event.Name = StandardizeString(event.Name);
  StandardizeKeys(event.Parameters, StandardizeString);
}

}  // namespace Kestrix::Analytics
