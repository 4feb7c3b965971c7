#include "source/Common/Util/ByteArrayConverter.h"

#include <charconv>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "source/Common/Util/BinaryObjects.h"

namespace Quib {

Engine::Bytes ByteArrayConverter::ObjectToByteArray(const Engine::Any& value) {
  const auto* bytes = value.As<Engine::Bytes>();
  return bytes ? *bytes : BinaryObjects::Write(value);
}

Engine::Any ByteArrayConverter::ByteArrayToObject(const Engine::Bytes& value) { return BinaryObjects::Read(value); }

std::string ByteArrayConverter::ByteArrayToString(const Engine::Bytes& ba) { return Engine::ToUpper(Engine::Hex(ba)); }

Engine::Bytes ByteArrayConverter::StringToByteArray(std::string_view hex) {
  Engine::Bytes bytes(hex.size() / 2);
  const char* digits = hex.data();
  for (uint8_t& byte : bytes) {
    if (std::from_chars(digits, digits + 2, byte, 16).ptr != digits + 2) break;
    digits += 2;
  }
  if (digits != hex.data() + hex.size())
    throw Engine::FormatError("The text isn't made of pairs of hexadecimal digits.");
  return bytes;
}

}  // namespace Quib
