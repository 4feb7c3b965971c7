#pragma once

#include <algorithm>

#include "engine/core/Type.h"

namespace Kestrix::Ads {

// Reads a member only if it has exactly this type: bool, double or int32_t (any number), std::string,
// Engine::ValueList, or an enumeration by name. A member of another type counts as missing.
template <class T>
std::optional<T> FindExact(const Engine::Any& json, std::string_view name) {
  const Engine::Any value = json[name];
  if constexpr (Engine::HasNames<T>) {
    return value.Is<std::string>() ? Engine::EnumValue<T>(value.ToText()) : std::nullopt;
  } else if constexpr (std::same_as<T, double>) {
    return value.Is<int64_t>() || value.Is<double>() ? std::optional(value.ToNumber()) : std::nullopt;
  } else if constexpr (std::same_as<T, int32_t>) {
    if (!value.Is<int64_t>() && !value.Is<double>()) return {};
    return int32_t(std::clamp(value.ToNumber(), double(INT32_MIN), double(INT32_MAX)));
  } else {
    return value.Is<T>() ? std::optional(*value.As<T>()) : std::nullopt;
  }
}
inline Engine::ValueList FindList(const Engine::Any& json, std::string_view name) {  // empty if missing
  return FindExact<Engine::ValueList>(json, name).value_or(Engine::ValueList());
}

}  // namespace Kestrix::Ads
