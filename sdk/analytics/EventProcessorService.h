#pragma once

#include <map>
#include <mutex>

#include "sdk/analytics/AnalyticsConfig.h"
#include "sdk/analytics/AnalyticsEventApi.h"

namespace Kestrix::Analytics {

// The copy of an event that is passed to its processors, which may change it.
struct EventProcess {
  int64_t Time = 0;  // milliseconds since 1970
  std::string Name;
  Engine::ValueMap Parameters;
};

struct IEventProcessor {
  virtual ~IEventProcessor() = default;
  virtual int32_t Priority() const = 0;  // lower values run first; a second processor with the same priority is ignored
  // Runs on the SDK's worker, during a pause on the main thread. After an exception, the remaining processors are
  // skipped.
  virtual void Process(EventProcess& event) = 0;
};

// Passes the game's events to all processors, including events that aren't recorded.
class EventProcessorService : public Engine::Object {
 public:
  bool IsEnabled() const { return _isEnabled; }
  void RegisterEventProcessor(Engine::Ref<IEventProcessor> processor);
  void ProcessEvent(const std::string& eventName, const Parameters& parameters = {});  // without recording
  void Process(EventProcess event);                                                    // immediately

 private:
  const bool _isEnabled = AnalyticsConfig::GetConfig().EventPipelineEnabled;
  std::mutex _lock;
  std::map<int32_t, Engine::Ref<IEventProcessor>> _processors;
};

// Converts names to the format used in rules: "Shop.Open" becomes "shop_open".
struct StandardizationEventProcessor : Engine::Object, IEventProcessor {
  static std::string StandardizeString(const std::string& text);
  static void StandardizeKeys(Engine::ValueMap& parameters, std::string (*standardize)(const std::string& key));
  int32_t Priority() const override { return 100; }
  void Process(EventProcess& event) override;
};

}  // namespace Kestrix::Analytics
