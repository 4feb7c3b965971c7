#pragma once

#include "engine/core/Type.h"

namespace Engine {

struct Json {
  // ValueMap, ValueList, std::string, int64_t, double, bool, none; FormatError
  static Any Parse(std::string_view text);
  static std::optional<Any> TryParse(std::string_view text);
  // Trees, containers and described records; enumerations as numbers; compact. SerializationError for what has no
  // table, and for objects that contain each other.
  static std::string Write(const Any& value, bool isIndented = false);
  template <class T>
  static T Read(std::string_view text) {  // into a record, by exact names
    return FromAny<T>(Parse(text));
  }
  // Absent: keeps the constructor's value; unknown: skipped; text <-> number: converted.
  static void Fill(const Type& type, void* record, const Any& tree) { FillRecord(type, record, tree); }
};

}  // namespace Engine
