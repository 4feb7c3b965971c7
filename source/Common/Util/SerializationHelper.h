#pragma once

#include "engine/core/Error.h"
#include "source/Common/Util/BinaryObjects.h"

namespace Quib {

// Whole objects as bytes, packed by gzip if wanted.
struct SerializationHelper {
  template <class T>
  static Engine::Bytes SerializeObject(const T& obj, bool compress) {
    return Pack(BinaryObjects::Write(Engine::Any(obj)), compress);
  }
  // Absent stays absent. SerializationError for damaged bytes and for classes that no stored file may name, FormatError
  // "Invalid file: …" for bytes that can't be unpacked, InvalidCastError for an object that is no T.
  template <class T>
  static T DeserializeObject(const Engine::Bytes& bytes, bool decompress) {
    Engine::Any root = BinaryObjects::Read(decompress ? Unpack(bytes) : bytes);
    if (root.IsNone()) return T();
    using Class = typename Engine::PointedTo<T>::Type;
    if constexpr (Engine::IsRecord<Class>) root.Get<Class>();
    return Engine::FromAny<T>(root);
  }

 private:
  static Engine::Bytes Pack(Engine::Bytes bytes, bool compress);
  static Engine::Bytes Unpack(const Engine::Bytes& bytes);
};

}  // namespace Quib
