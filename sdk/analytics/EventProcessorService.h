#pragma once

#include <map>
#include <mutex>

#include "sdk/analytics/AnalyticsConfig.h"
#include "sdk/analytics/AnalyticsEventApi.h"

namespace Kestrix::Analytics {

// An event as its processors see it, a copy that is theirs alone.
struct EventProcess {
  int64_t Time = 0;  // milliseconds since 1970
  std::string Name;
  Engine::ValueMap Parameters;
};

struct IEventProcessor {
  virtual ~IEventProcessor() = default;
  virtual int32_t Priority() const = 0;  // lower ones come first; the second one of a priority is ignored
  // On the SDK's worker, at a pause on the main thread. After an error the remaining processors don't get the event.
  virtual void Process(EventProcess& event) = 0;
};

// Lets others react to what happens in the game: each event of it passes all processors, whether it is recorded or not.
class EventProcessorService : public Engine::Object {
 public:
  bool IsEnabled() const { return _isEnabled; }
  void RegisterEventProcessor(Engine::Ref<IEventProcessor> processor);
  void ProcessEvent(const std::string& eventName, const Parameters& parameters = {});  // one that isn't recorded
  void Process(EventProcess event);                                                    // at once

 private:
  const bool _isEnabled = AnalyticsConfig::GetConfig().EventPipelineEnabled;
  std::mutex _lock;
  std::map<int32_t, Engine::Ref<IEventProcessor>> _processors;
};

// Gives names the form that rules know: "Shop.Open" becomes "shop_open".
struct StandardizationEventProcessor : Engine::Object, IEventProcessor {
  static std::string StandardizeString(const std::string& text);
  static void StandardizeKeys(Engine::ValueMap& parameters, std::string (*standardize)(const std::string& key));
  int32_t Priority() const override { return 100; }
  void Process(EventProcess& event) override;
};

}  // namespace Kestrix::Analytics
