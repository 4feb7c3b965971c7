#include "sdk/analytics/MessagePack.h"

#include <bit>

#define MSGPACK_NO_BOOST
#include <msgpack.hpp>

#include "engine/core/Error.h"

namespace Kestrix::Analytics {

using Engine::Any;

static constexpr size_t _deepestNesting = 16;

namespace {

struct Output {
  void write(const char* data, size_t size) { Bytes.insert(Bytes.end(), data, data + size); }  // called by the packer

  Engine::Bytes& Bytes;
  msgpack::packer<Output> Packer{*this};
};

// Implemented here, since the packer would write 2.0 as an integer.
template <class Bits>
void PackFloat(Engine::Bytes& output, uint8_t family, Bits bits) {
  output.push_back(family);
  for (size_t shift = 8 * sizeof bits; shift > 0;) output.push_back(uint8_t(bits >> (shift -= 8)));
}

void PackNumber(Engine::Bytes& output, const Any& value) {
  if (const float* number = value.As<float>()) {
    PackFloat(output, 0xca, std::bit_cast<uint32_t>(*number));
  } else {
    PackFloat(output, 0xcb, std::bit_cast<uint64_t>(value.ToNumber()));
  }
}

void Pack(Output& output, const Any& value) {
  using Category = Engine::AnyKind::Category;
  if (value.IsNone()) {
    output.Packer.pack_nil();
  } else if (auto text = value.As<std::string>()) {
    output.Packer.pack(*text);
  } else if (auto bytes = value.As<Engine::Bytes>()) {
    output.Packer.pack(*bytes);
  } else if (auto large = value.As<uint64_t>()) {
    output.Packer.pack(*large);
  } else if (value.Table()->Is == Category::Flag) {
    output.Packer.pack(value.ToBool());
  } else if (value.Table()->Is == Category::Integer) {
    output.Packer.pack(value.ToInt());
  } else if (value.Table()->Is == Category::Number) {
    PackNumber(output.Bytes, value);
  } else if (value.Table()->Is == Category::List) {
    output.Packer.pack_array(uint32_t(value.Count()));
    value.Table()->Each(value.Data(), [&](const Any&, const Any& element) { Pack(output, element); });
  } else if (value.Table()->Is == Category::Map) {
    output.Packer.pack_map(uint32_t(value.Count()));
    value.Table()->Each(value.Data(), [&](const Any& key, const Any& element) {
      Pack(output, key);
      Pack(output, element);
    });
  } else {
    output.Packer.pack(value.ToText());
  }
}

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
    case msgpack::type::ARRAY: {
      Engine::ValueList list;
      for (const msgpack::object& element : object.via.array) list.push_back(ValueOf(element));
      return list;
    }
    case msgpack::type::MAP: {
      Engine::ValueMap map;
      for (const msgpack::object_kv& entry : object.via.map) map[entry.key.as<std::string>()] = ValueOf(entry.val);
      return map;
    }
    default:
      throw msgpack::type_error();
  }
}

}  // namespace

void MessagePack::Write(Engine::Bytes& output, const Any& value) {
  Output packed{output};
  Pack(packed, value);
}

Any MessagePack::Read(const Engine::Bytes& packed) {
  // Limits every length, since a wrong one must not allocate memory for a billion elements.
  const size_t maxLength = packed.size();
  try {
    auto unpacked =
        msgpack::unpack(reinterpret_cast<const char*>(packed.data()), packed.size(), nullptr, nullptr,
                        msgpack::unpack_limit(maxLength, maxLength, maxLength, maxLength, maxLength, _deepestNesting));
    return ValueOf(unpacked.get());
  } catch (const std::exception& error) {
    throw Engine::SerializationError(std::string("This isn't MessagePack data: ") + error.what(), "",
                                     std::current_exception());
  }
}

}  // namespace Kestrix::Analytics
