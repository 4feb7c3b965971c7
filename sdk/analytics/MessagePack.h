#pragma once

#include "engine/core/Any.h"

namespace Kestrix::Analytics {

// The format of all data exchanged with the collector: null, flags, numbers, texts, bytes, lists and maps.
struct MessagePack {
  // Appends to `output`; values of other types are written as text.
  static void Write(Engine::Bytes& output, const Engine::Any& value);
  static Engine::Any Read(const Engine::Bytes& packed);  // throws SerializationError
};

}  // namespace Kestrix::Analytics
