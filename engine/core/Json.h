#pragma once

#include "engine/core/Type.h"

namespace Engine {

struct Json {
  static Any Parse(
      std::string_view text);  // ValueMap, ValueList, std::string, int64_t, double, bool, none; FormatError
  static std::optional<Any> TryParse(std::string_view text);
  static std::string Write(const Any& value,
                           bool isIndented = false);  // trees and described records; enumerations as numbers; compact
  template <class T>
  static T Read(std::string_view text);  // into a record, by exact names
  static void Fill(
      const Type& type, void* record,
      const Any& tree);  // absent: keeps the constructor's value; unknown: skipped; text <-> number: converted
};

}  // namespace Engine
