#pragma once

#include <string>
#include <string_view>

#include "engine/core/Any.h"

namespace Quib {

// Converts objects to bytes, and bytes to hexadecimal digits, for stores that only accept texts.
struct ByteArrayConverter {
  static Engine::Bytes ObjectToByteArray(const Engine::Any& value);  // bytes stay as they are
  static Engine::Any ByteArrayToObject(const Engine::Bytes& value);  // like BinaryObjects::Read
  static std::string ByteArrayToString(const Engine::Bytes& ba);     // "0AFF"
  static Engine::Bytes StringToByteArray(std::string_view hex);      // throws FormatError
};

}  // namespace Quib
