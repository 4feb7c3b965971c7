#pragma once

#include <memory>
#include <span>

#include "client/Record.h"
#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Quib::Client {

// Compact: used by the server; Binary: used by the stored copy of the catalogue.
enum class WireFormat { Compact, Binary };

struct DataEndsEarlyError : Engine::SerializationError {
  using SerializationError::SerializationError;
};
struct DepthLimitError : Engine::SerializationError {  // more than 64 records in each other
  using SerializationError::SerializationError;
};

// Limits the memory for a response: an empty record takes one byte in the data, but hundreds in memory. A larger
// response throws SerializationError.
constexpr size_t MaxElementBytes = 256 << 20;

// Converts records to bytes and back. Unknown fields are skipped; missing fields stay unset. Invalid data throws one of
// the errors above or SerializationError.
struct ThriftConvert {
  static constexpr std::string_view MediaType = "application/x-thrift";

  static Engine::Bytes SerializeObject(const TBase& record, WireFormat format = WireFormat::Compact);
  static Engine::Bytes SerializeObject(const TBase* record, WireFormat format = WireFormat::Compact) {
    return record ? SerializeObject(*record, format) : Engine::Bytes();
  }
  template <class T>
  static std::shared_ptr<T> DeserializeObject(std::span<const uint8_t> bytes, WireFormat format = WireFormat::Compact) {
    auto record = std::make_shared<T>();
    Read(bytes, *record, format);
    return record;
  }
  // Reads into a new record. `room` limits the memory for all elements and nested records; returns what is left of it.
  static size_t Read(std::span<const uint8_t> bytes, TBase& record, WireFormat format, size_t room = MaxElementBytes);
};

}  // namespace Quib::Client
