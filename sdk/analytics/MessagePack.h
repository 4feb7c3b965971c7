#pragma once

#include "engine/core/Any.h"

namespace Kestrix::Analytics {

// The form of all that goes to the collector and comes from it: none, flags, numbers, texts, bytes, lists and maps.
struct MessagePack {
  // At the end of `output`; values of other kinds as their text.
  static void Write(Engine::Bytes& output, const Engine::Any& value);
  static Engine::Any Read(const Engine::Bytes& packed);  // SerializationError
};

}  // namespace Kestrix::Analytics
