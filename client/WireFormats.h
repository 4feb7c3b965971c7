#pragma once

#include "client/RecordTable.h"

namespace Quib::Client {

// Thrift's two formats, compact and binary. A type travels as its place in the table of the format.

constexpr int MostLevels = 64;  // of records in records

constexpr WireType CompactTypes[] = {WireType::None, WireType::Flag, WireType::Flag,   WireType::Byte, WireType::I16,
                                     WireType::I32,  WireType::I64,  WireType::Double, WireType::Text, WireType::List,
                                     WireType::Set,  WireType::Map,  WireType::Record};
constexpr uint8_t CompactTrue = 1, CompactFalse = 2;  // a field's flag is its type

constexpr WireType BinaryTypes[] = {WireType::None,   WireType::None, WireType::Flag, WireType::Byte,
                                    WireType::Double, WireType::None, WireType::I16,  WireType::None,
                                    WireType::I32,    WireType::None, WireType::I64,  WireType::Text,
                                    WireType::Record, WireType::Map,  WireType::Set,  WireType::List};

// The number of each type in one of the tables above.
template <size_t N>
constexpr std::array<uint8_t, 12> CodesOf(const WireType (&types)[N]) {
  std::array<uint8_t, 12> codes{};
  for (size_t code = N; code-- > 1;) {
    if (types[code] != WireType::None) codes[size_t(types[code])] = uint8_t(code);
  }
  return codes;
}

}  // namespace Quib::Client
