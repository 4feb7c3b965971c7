#pragma once

#include "sdk/analytics/AnalyticsEventApi.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix::Analytics {

// An event in the collector's format.
struct Event {
  int64_t Time = 0;  // milliseconds since 1970
  EventPriority Priority = EventPriority::Low;
  Analytics::EventType EventType = Analytics::EventType::Game;
  Text Name;               // none in an event that repeats an earlier one of its batch
  int32_t DupeIndex = -1;  // if it repeats one: the index of that event, which has the name and all equal parameters
  Engine::ValueMap Parameters;
  std::string Id;

  size_t PackedSize() const;
  std::string Dump() const;  // for logs: one line for the event and one per parameter
};

// A group of events that is stored and sent together, in MessagePack format.
struct EventBatch {
  static constexpr int32_t MaxEventsInBatch = 30, MaxBatchSize = 102400;

  std::string DeviceToken;  // "" until the device is registered; the collector rejects such batches
  std::string Session;      // one per run of the program
  int32_t Sequence = 0;     // number of the batch within its session
  Kestrix::BuildType BuildType = Kestrix::BuildType::Debug;
  std::vector<Event> Events;  // the oldest first
  std::string EventSource = "client";
  Engine::OrderedMap<std::string, Text> Context;  // "tenant": the user, if any; "install": the installation

  // Sets the device's token and the one for push messages. They aren't stored in files but added when the batch is
  // sent.
  void SetTokens(const std::string& deviceToken, const std::string& pushToken);
  void ReduceParamsOnDuplicateEvents();
  Engine::Bytes Serialize() const;
  static EventBatch Deserialize(const Engine::Bytes& bytes);  // throws SerializationError
  std::string Dump() const;                                   // for logs: includes all events, but not the tokens
};

}  // namespace Kestrix::Analytics
