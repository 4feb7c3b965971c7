#pragma once

#include <thrift/protocol/TBinaryProtocol.h>
#include <thrift/protocol/TCompactProtocol.h>
#include <thrift/transport/TBufferTransports.h>

#include <memory>
#include <vector>

#include "client/ThriftConvert.h"

// What the standard Thrift compiler makes of the schema files: the measure of our own reader and writer.

using StandardProtocol = std::shared_ptr<apache::thrift::protocol::TProtocol>;

// Reads from the bytes, or writes into the buffer.
inline StandardProtocol OpenStandard(std::shared_ptr<apache::thrift::transport::TMemoryBuffer> buffer,
                                     Quib::Client::WireFormat format) {
  if (format == Quib::Client::WireFormat::Binary) {
    return std::make_shared<apache::thrift::protocol::TBinaryProtocol>(buffer);
  }
  return std::make_shared<apache::thrift::protocol::TCompactProtocol>(buffer);
}
inline StandardProtocol OpenStandard(const Engine::Bytes& bytes, Quib::Client::WireFormat format) {
  using apache::thrift::transport::TMemoryBuffer;
  return OpenStandard(std::make_shared<TMemoryBuffer>(const_cast<uint8_t*>(bytes.data()), uint32_t(bytes.size())),
                      format);
}

struct StandardRecord {
  const Quib::Client::RecordTable* Table;  // our own table of the record
  void (*Pass)(apache::thrift::protocol::TProtocol& from, apache::thrift::protocol::TProtocol& to);
};
// Reads a record and writes it again.
template <class T>
void Pass(apache::thrift::protocol::TProtocol& from, apache::thrift::protocol::TProtocol& to) {
  T record;
  record.read(&from);
  record.write(&to);
}
const std::vector<StandardRecord>& StandardRecords();  // every kind there is
