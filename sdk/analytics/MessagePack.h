#pragma once

#include "engine/core/Any.h"

namespace Kestrix::Analytics {

// The form of all that goes to the collector and comes from it: none, flags, numbers, texts, bytes, lists and maps.
struct MessagePack {
  static void Write(Engine::Bytes& output,
                    const Engine::Any& value);           // at its end; values of other kinds as their text
  static Engine::Any Read(const Engine::Bytes& packed);  // SerializationError
};

}  // namespace Kestrix::Analytics
