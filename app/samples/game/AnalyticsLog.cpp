#include "app/samples/game/AnalyticsLog.h"

#include <map>
#include <mutex>

#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "engine/files/Files.h"
#include "sdk/analytics/BatchBuilderService.h"
#include "sdk/core/Utilities.h"

namespace Quib {

using Kestrix::Analytics::BatchBuilderService;
using Kestrix::Analytics::Event;
using Kestrix::Analytics::EventBatch;

struct AnalyticsLog::List {
  std::mutex Lock;
  std::multimap<int64_t, std::string> ByTime;  // in milliseconds

  void Add(int64_t time, const std::string& name, const Engine::ValueMap& fields) {
    std::string text = name + "\n";
    for (const auto& [key, value] : fields) text += "    " + key + ": " + Engine::Json::Write(value) + "\n";
    const std::lock_guard lock(Lock);
    ByTime.emplace(time, std::move(text));
  }
  // Events that repeat an earlier one of their batch contain only the fields that differ.
  void Add(const EventBatch& batch) {
    for (const Event& event : batch.Events) {
      const Event& whole = event.Name ? event : batch.Events[size_t(event.DupeIndex)];
      Engine::ValueMap fields = whole.Parameters;
      for (const auto& [key, value] : event.Parameters) fields[key] = value;
      Add(event.Time, *whole.Name, fields);
    }
  }
};

static BatchBuilderService& Analytics() { return Kestrix::KestrixServiceFactory::GetService<BatchBuilderService>(); }

AnalyticsLog::AnalyticsLog(std::string file) : _file(std::move(file)), _list(std::make_shared<List>()) {
  Analytics().OnStored.Add(Engine::Bind(this, [list = _list](const EventBatch& batch) { list->Add(batch); }));
  Engine::Bridge::SetResponder("Firebase.LogEvent", Engine::Bind(this, [list = _list](const Engine::BridgeCall& call) {
                                 list->Add(Kestrix::DateTimeExt::NowUnixTimeMillis(),
                                           "Firebase " + call.Arguments[0].ToText(),
                                           call.Arguments[1].Get<Engine::ValueMap>());
                                 return Engine::Any();
                               }));
}

AnalyticsLog::~AnalyticsLog() {
  Analytics().Store();
  const std::lock_guard lock(_list->Lock);
  std::string text;
  for (const auto& [time, event] : _list->ByTime) text += event;
  Engine::Files::Write(_file, text);
}

}  // namespace Quib
