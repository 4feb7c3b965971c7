#pragma once

#include "engine/core/Type.h"

namespace Engine {

struct Json {
  // Returns a ValueMap, ValueList, std::string, int64_t, double, bool or an empty Any; throws FormatError.
  static Any Parse(std::string_view text);
  static std::optional<Any> TryParse(std::string_view text);
  // Writes trees, containers and described records; enumerations as numbers. Throws SerializationError for a type
  // without a table and for objects that contain each other.
  static std::string Write(const Any& value, bool isIndented = false);
  template <class T>
  static T Read(std::string_view text) {  // into a record; member names must match exactly
    return FromAny<T>(Parse(text));
  }
  // A member missing in the data keeps its value, an unknown one is skipped, texts and numbers are converted into each
  // other.
  static void Fill(const Type& type, void* record, const Any& tree) { FillRecord(type, record, tree); }
};

}  // namespace Engine
