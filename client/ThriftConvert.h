#pragma once

#include <memory>
#include <span>

#include "client/Record.h"
#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Quib::Client {

enum class WireFormat { Compact, Binary };  // the server's; the one of the catalogue's stored copy

struct DataEndsEarlyError : Engine::SerializationError {
  using SerializationError::SerializationError;
};
struct DepthLimitError : Engine::SerializationError {  // more than 64 records in each other
  using SerializationError::SerializationError;
};

// An empty record takes one byte on its way and hundreds here: beyond this an answer is a SerializationError.
constexpr size_t MostElementBytes = 256 << 20;

// Turns records into bytes and back. What the bytes hold beyond a record's fields is skipped; what they lack stays
// unset. Damaged bytes throw one of the errors above or a plain SerializationError.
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
  // Into a new record. Gives what is left of `most`, the memory for all elements and nested records.
  static size_t Read(std::span<const uint8_t> bytes, TBase& record, WireFormat format, size_t most = MostElementBytes);
};

}  // namespace Quib::Client
