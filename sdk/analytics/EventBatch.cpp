#include "sdk/analytics/EventBatch.h"

#include <map>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "sdk/analytics/MessagePack.h"

namespace Kestrix::Analytics {

using Engine::Any;

static Any Packable(const Event& event) {
  return Engine::ValueList{event.Time, int32_t(event.Priority), int32_t(event.EventType),
                           event.Name, event.DupeIndex,         event.Parameters,
                           event.Id};
}

size_t Event::PackedSize() const {
  Engine::Bytes packed;
  MessagePack::Write(packed, Packable(*this));
  return packed.size();
}

Engine::Bytes EventBatch::Serialize() const {
  Engine::ValueList events;
  for (const Event& event : Events) events.push_back(Packable(event));
  Engine::Bytes packed;
  MessagePack::Write(packed, Engine::ValueList{DeviceToken, Session, Sequence, int32_t(BuildType), std::move(events),
                                               EventSource, Context});
  return packed;
}

// Reads a record, which is stored as a list of its fields. Missing or empty fields keep their value; fields of later
// versions are ignored.
template <class... Fields>
static void ReadRecord(const Any& record, Fields&... fields) {
  const auto& values = record.Get<Engine::ValueList>();
  size_t place = 0;
  auto readNext = [&](auto& field) {
    if (place < values.size() && !values[place].IsNone()) Engine::FromAny(values[place], field);
    ++place;
  };
  (readNext(fields), ...);
}

EventBatch EventBatch::Deserialize(const Engine::Bytes& bytes) {
  try {
    EventBatch batch;
    Engine::ValueList events;
    ReadRecord(MessagePack::Read(bytes), batch.DeviceToken, batch.Session, batch.Sequence, batch.BuildType, events,
               batch.EventSource, batch.Context);
    for (const Any& packed : events) {
      Event& event = batch.Events.emplace_back();
      ReadRecord(packed, event.Time, event.Priority, event.EventType, event.Name, event.DupeIndex, event.Parameters,
                 event.Id);
    }
    return batch;
  } catch (const std::exception&) {
    throw Engine::SerializationError("A batch of events can't be read.", "", std::current_exception());
  }
}

// ---- Log output

std::string Event::Dump() const {
  std::string text =
      Engine::Format("[Event: Id={0} Time={1}, Priority={2}, EventType={3}, Name={4}, DupeIndex={5}, Parameters={6}]\n",
                     Id, Time, int32_t(Priority), int32_t(EventType), Name.value_or(""), DupeIndex, Parameters.size());
  for (const auto& [key, value] : Parameters) {
    text += "\t" + key + "=" + (key == "push_token" ? "***" : value.ToText()) + "\n";
  }
  return text;
}

std::string EventBatch::Dump() const {
  std::string context;
  for (const auto& [key, value] : Context) context += (context.empty() ? "" : ";") + key + "=" + value.value_or("");
  std::string text = Engine::Format(
      "[EventBatch: DeviceToken=***, Session={0}, Sequence={1}, BuildType={2}, Events.Count={3}, Context={4}]\n",
      Session, Sequence, int32_t(BuildType), Events.size(), context);
  for (const Event& event : Events) text += "\t" + event.Dump() + "\n";
  return text;
}

void EventBatch::SetTokens(const std::string& deviceToken, const std::string& pushToken) {
  DeviceToken = deviceToken;
  for (Event& event : Events) {
    if (event.Parameters.contains("push_token")) event.Parameters["push_token"] = pushToken;
  }
}

void EventBatch::ReduceParamsOnDuplicateEvents() {
  std::map<std::vector<std::string>, size_t> places;  // index of the first event with this name and these keys
  for (size_t i = 0; i < Events.size(); ++i) {
    Event& event = Events[i];
    std::vector<std::string> form{event.Name.value_or("")};
    for (const auto& [key, value] : event.Parameters) form.push_back(key);
    auto [first, isNew] = places.emplace(std::move(form), i);
    if (isNew) continue;
    event.DupeIndex = int32_t(first->second);
    event.Name.reset();
    Engine::ValueMap different;
    for (const auto& [key, value] : event.Parameters) {
      if (!(value == Events[first->second].Parameters.at(key))) different.Add(key, value);
    }
    event.Parameters = std::move(different);
  }
}

}  // namespace Kestrix::Analytics
