#pragma once

#include "client/RecordTable.h"

namespace Quib::Client {

// The two formats of Thrift, compact and binary. The code of a type is its index in the table of the format.

constexpr int MaxDepth = 64;  // nesting depth of records

constexpr WireType CompactTypes[] = {WireType::None, WireType::Flag, WireType::Flag,   WireType::Byte, WireType::I16,
                                     WireType::I32,  WireType::I64,  WireType::Double, WireType::Text, WireType::List,
                                     WireType::Set,  WireType::Map,  WireType::Record};
constexpr uint8_t CompactTrue = 1, CompactFalse = 2;  // the type code of a boolean field contains its value

constexpr WireType BinaryTypes[] = {WireType::None,   WireType::None, WireType::Flag, WireType::Byte,
                                    WireType::Double, WireType::None, WireType::I16,  WireType::None,
                                    WireType::I32,    WireType::None, WireType::I64,  WireType::Text,
                                    WireType::Record, WireType::Map,  WireType::Set,  WireType::List};

// Returns the codes of all types from one of the tables above.
template <size_t N>
constexpr std::array<uint8_t, 12> CodesOf(const WireType (&types)[N]) {
  std::array<uint8_t, 12> codes{};
  for (size_t code = N; code-- > 1;) {
    if (types[code] != WireType::None) codes[size_t(types[code])] = uint8_t(code);
  }
  return codes;
}

}  // namespace Quib::Client
