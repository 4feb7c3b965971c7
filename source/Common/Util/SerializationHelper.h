#pragma once

#include "engine/core/Error.h"
#include "source/Common/Util/BinaryObjects.h"

namespace Quib {

// Converts whole objects to bytes and back, with gzip compression if requested.
struct SerializationHelper {
  template <class T>
  static Engine::Bytes SerializeObject(const T& obj, bool compress) {
    return Pack(BinaryObjects::Write(Engine::Any(obj)), compress);
  }
  // Returns T() for a stored null. Throws SerializationError for damaged bytes and for classes that no stored file may
  // contain, FormatError "Invalid file: …" for bytes that can't be decompressed, and InvalidCastError for an object
  // that isn't a T.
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
