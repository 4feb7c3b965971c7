#pragma once

#include <algorithm>

#include "engine/core/Type.h"

namespace Kestrix::Ads {

// A member of a document, if it is of just this kind: bool, double, int32_t (any number, without its fraction),
// std::string, Engine::ValueList, or an enumeration by its name. What a hand has mistyped is as if it were not there.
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
inline Engine::ValueList FindList(const Engine::Any& json, std::string_view name) {  // an empty one when there is none
  return FindExact<Engine::ValueList>(json, name).value_or(Engine::ValueList());
}

}  // namespace Kestrix::Ads
