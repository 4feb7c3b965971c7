#pragma once

#include <string>
#include <string_view>

#include "engine/core/Any.h"

namespace Quib {

// Objects as bytes, and bytes as digits: the way into stores that keep only texts.
struct ByteArrayConverter {
  static Engine::Bytes ObjectToByteArray(const Engine::Any& value);  // bytes stay as they are
  static Engine::Any ByteArrayToObject(const Engine::Bytes& value);  // as BinaryObjects::Read
  static std::string ByteArrayToString(const Engine::Bytes& ba);     // "0AFF"
  static Engine::Bytes StringToByteArray(std::string_view hex);      // FormatError
};

}  // namespace Quib
