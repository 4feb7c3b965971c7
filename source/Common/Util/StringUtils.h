#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/Any.h"

namespace Quib {

// Formats texts for players.
struct StringUtils {
  // The pattern may be a faulty translation: if it is invalid or needs more values, it is logged and returned
  // unchanged.
  template <class... A>
  static std::string TryFormat(std::string_view format, const A&... values) {
    const std::array<Engine::Any, sizeof...(A)> list{Engine::Any(values)...};
    return TryFormatList(format, list);
  }
  static std::string TryFormatList(std::string_view format, std::span<const Engine::Any> values);

  // "5.6k", "1.2M": digits beyond the first are cut off, never rounded. Shorter than minLength: all digits. Above
  // maxNumberBeforeRound (0: never) there are no decimals.
  static std::string ToUnitPresentation(int32_t value, int32_t minLength, int32_t maxNumberBeforeRound);
  // A number of up to ten digits in short: decimals only when more than minSeparator groups are cut off.
  static std::string ToUnitPresentation(std::string_view value, int32_t minLength = 4, int32_t minSeparator = 0,
                                        int32_t decimalPoints = 1);
  static std::string ToUnitPresentationCommaOnly(int64_t value);  // "-1,234,567"
  static std::string ToUnitPresentationCommaOnly(std::string_view value);

  static std::string GetParsedSize(int64_t value, int32_t decimalPlaces = 1);  // "1.0 KB"; from 1000 the next unit
  static std::string FormatJsonForAnalytics(std::string_view stringValue);  // on one line; blanks in texts shrink too
  static std::string FormatWithColor(std::string_view message, std::string_view colorName);
  static bool Contains(std::string_view text, std::string_view value, bool ignoreCase = false);
};

}  // namespace Quib
