#pragma once

#include "sdk/analytics/AnalyticsEventApi.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix::Analytics {

// Something that happened, as the collector is told of it.
struct Event {
  int64_t Time = 0;  // milliseconds since 1970
  EventPriority Priority = EventPriority::Low;
  Analytics::EventType EventType = Analytics::EventType::Game;
  Text Name;               // none in an event that repeats an earlier one of its batch
  int32_t DupeIndex = -1;  // in such an event: the place of the earlier one, which has the name and all that is equal
  Engine::ValueMap Parameters;
  std::string Id;

  size_t PackedSize() const;
  std::string Dump() const;  // for a log: itself, and a line for each parameter
};

// What is stored and sent as one, in MessagePack.
struct EventBatch {
  static constexpr int32_t MaxEventsInBatch = 30, MaxBatchSize = 102400;

  std::string DeviceToken;  // "" until the collector knows the device: it takes no such batch
  std::string Session;      // of a run of the program
  int32_t Sequence = 0;     // in its session
  Kestrix::BuildType BuildType = Kestrix::BuildType::Debug;
  std::vector<Event> Events;  // the oldest first
  std::string EventSource = "client";
  Engine::OrderedMap<std::string, Text> Context;  // "tenant": the user, if any; "install": the installation

  // The device's token and the one for push messages. No file has them: they are put in when the batch leaves.
  void SetTokens(const std::string& deviceToken, const std::string& pushToken);
  void ReduceParamsOnDuplicateEvents();
  Engine::Bytes Serialize() const;
  static EventBatch Deserialize(const Engine::Bytes& bytes);  // SerializationError
  std::string Dump() const;                                   // for a log: with all events, without the tokens
};

}  // namespace Kestrix::Analytics
