#include "sdk/analytics/EventBatch.h"

#include <bit>
#include <map>

#define MSGPACK_NO_BOOST
#include <msgpack.hpp>

#include "engine/core/Error.h"

namespace Kestrix::Analytics {

using Engine::Any;

namespace {

constexpr size_t _deepestNesting = 16;

// ---- Writing

struct Output {
  void write(const char* data, size_t size) { Bytes.insert(Bytes.end(), data, data + size); }  // for the packer

  Engine::Bytes Bytes;
  msgpack::packer<Output> Packer{*this};
};

// By hand, since the packer makes an integer of 2.0.
template <class Bits>
void PackFloat(Output& output, uint8_t family, Bits bits) {
  output.Bytes.push_back(family);
  for (size_t shift = 8 * sizeof bits; shift > 0;) output.Bytes.push_back(uint8_t(bits >> (shift -= 8)));
}

void PackNumber(Output& output, const Any& value) {
  if (const float* number = value.As<float>()) {
    PackFloat(output, 0xca, std::bit_cast<uint32_t>(*number));
  } else {
    PackFloat(output, 0xcb, std::bit_cast<uint64_t>(value.ToNumber()));
  }
}

void Pack(Output& output, const Any& value) {
  using Sort = Engine::AnyKind::Sort;
  if (value.IsNone()) {
    output.Packer.pack_nil();
  } else if (auto bytes = value.As<Engine::Bytes>()) {
    output.Packer.pack(*bytes);
  } else if (auto large = value.As<uint64_t>()) {
    output.Packer.pack(*large);
  } else if (value.Table()->Is == Sort::Flag) {
    output.Packer.pack(value.ToBool());
  } else if (value.Table()->Is == Sort::Integer) {
    output.Packer.pack(value.ToInt());
  } else if (value.Table()->Is == Sort::Number) {
    PackNumber(output, value);
  } else {
    output.Packer.pack(value.Get<std::string>());
  }
}

void Pack(Output& output, const Event& event) {
  output.Packer.pack_array(7).pack(event.Time).pack(int32_t(event.Priority)).pack(int32_t(event.EventType));
  Pack(output, Any(event.Name));
  output.Packer.pack(event.DupeIndex).pack_map(uint32_t(event.Parameters.size()));
  for (const auto& [key, value] : event.Parameters) {
    output.Packer.pack(key);
    Pack(output, value);
  }
  output.Packer.pack(event.Id);
}

// ---- Reading

Any ValueOf(const msgpack::object& object) {
  switch (object.type) {
    case msgpack::type::NIL:
      return {};
    case msgpack::type::BOOLEAN:
      return object.via.boolean;
    case msgpack::type::POSITIVE_INTEGER:
      return object.via.u64 > uint64_t(INT64_MAX) ? Any(object.via.u64) : Any(int64_t(object.via.u64));
    case msgpack::type::NEGATIVE_INTEGER:
      return object.via.i64;
    case msgpack::type::FLOAT32:
      return float(object.via.f64);
    case msgpack::type::FLOAT64:
      return object.via.f64;
    case msgpack::type::STR:
      return object.as<std::string>();
    case msgpack::type::BIN:
      return Engine::Bytes(object.via.bin.ptr, object.via.bin.ptr + object.via.bin.size);
    default:
      throw msgpack::type_error();
  }
}

template <class T>
void Read(const msgpack::object& object, T& target) {
  if constexpr (std::is_enum_v<T>) {
    target = T(object.as<int32_t>());
  } else {
    target = object.as<T>();
  }
}
void Read(const msgpack::object& object, Any& target) { target = ValueOf(object); }
void Read(const msgpack::object& object, Text& target) { target = object.as<std::string>(); }
template <class V>
void Read(const msgpack::object& object, Engine::OrderedMap<std::string, V>& target) {
  if (object.type != msgpack::type::MAP) throw msgpack::type_error();
  for (const msgpack::object_kv& entry : object.via.map) Read(entry.val, target[entry.key.as<std::string>()]);
}
void Read(const msgpack::object& object, Event& event);
void Read(const msgpack::object& object, std::vector<Event>& events) {
  if (object.type != msgpack::type::ARRAY) throw msgpack::type_error();
  for (const msgpack::object& event : object.via.array) Read(event, events.emplace_back());
}

// A record is a list of its fields. Fields that are missing or none keep what they have, those of later versions are
// passed over.
template <class... Fields>
void ReadRecord(const msgpack::object& object, Fields&... fields) {
  if (object.type != msgpack::type::ARRAY) throw msgpack::type_error();
  const msgpack::object_array& values = object.via.array;
  size_t place = 0;
  auto readNext = [&](auto& field) {
    if (place < values.size && !values.ptr[place].is_nil()) Read(values.ptr[place], field);
    ++place;
  };
  (readNext(fields), ...);
}

void Read(const msgpack::object& object, Event& event) {
  ReadRecord(object, event.Time, event.Priority, event.EventType, event.Name, event.DupeIndex, event.Parameters,
             event.Id);
}

}  // namespace

size_t Event::PackedSize() const {
  Output output;
  Pack(output, *this);
  return output.Bytes.size();
}

Engine::Bytes EventBatch::Serialize() const {
  Output output;
  output.Packer.pack_array(7).pack(DeviceToken).pack(Session).pack(Sequence).pack(int32_t(BuildType));
  output.Packer.pack_array(uint32_t(Events.size()));
  for (const Event& event : Events) Pack(output, event);
  output.Packer.pack(EventSource).pack_map(uint32_t(Context.size()));
  for (const auto& [key, value] : Context) output.Packer.pack(key).pack(value);
  return std::move(output.Bytes);
}

EventBatch EventBatch::Deserialize(const Engine::Bytes& bytes) {
  size_t most = bytes.size();  // of anything: a damaged length must not take the memory of a billion elements
  try {
    auto unpacked = msgpack::unpack(reinterpret_cast<const char*>(bytes.data()), bytes.size(), nullptr, nullptr,
                                    msgpack::unpack_limit(most, most, most, most, most, _deepestNesting));
    EventBatch batch;
    ReadRecord(unpacked.get(), batch.DeviceToken, batch.Session, batch.Sequence, batch.BuildType, batch.Events,
               batch.EventSource, batch.Context);
    return batch;
  } catch (const std::exception&) {
    throw Engine::SerializationError("A batch of events can't be read.", "", std::current_exception());
  }
}

void EventBatch::ReduceParamsOnDuplicateEvents() {
  std::map<std::vector<std::string>, size_t> places;  // of the first event with this name and these keys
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
