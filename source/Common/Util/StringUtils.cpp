#include "source/Common/Util/StringUtils.h"

#include <cmath>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

std::string StringUtils::TryFormatList(std::string_view format, std::span<const Engine::Any> values) {
  try {
    return Engine::FormatList(format, values);
  } catch (const Engine::Error&) {
    std::string message = "Failed to format string " + std::string(format) + " with parameters: ";
    for (size_t i = 0; i < values.size(); ++i) message += (i ? ", '" : "'") + values[i].ToText() + "'";
    QuibDebug::LogError(DebugLogHelper::FormatWithCallerInfo(message));
    return std::string(format);
  }
}

// ---- Numbers

std::string StringUtils::ToUnitPresentation(int32_t value, int32_t minLength, int32_t maxNumberBeforeRound) {
  bool isRounded = maxNumberBeforeRound > 0 && value > maxNumberBeforeRound;
  return ToUnitPresentation(std::to_string(value), minLength, isRounded ? 2 : 0, 1);
}

std::string StringUtils::ToUnitPresentation(std::string_view value, int32_t minLength, int32_t minSeparator,
                                            int32_t decimalPoints) {
  std::string text(value);
  int32_t length = int32_t(text.size());
  if (length < minLength) {
    if (length > 3) text.insert(text.size() - 3, ",");
    return text;
  }
  int32_t groups = length * 2 / 7;  // thousands up to 6 digits, millions from 7 on
  if (groups == 0) return text;
  std::string_view whole = value.substr(0, size_t(length - 3 * groups));
  text = whole;
  if (groups > minSeparator) {
    std::string_view decimals = value.substr(whole.size(), size_t(decimalPoints));
    decimals = decimals.substr(0, decimals.find_last_not_of('0') + 1);
    if (!decimals.empty()) text += "." + std::string(decimals);
  }
  return text + (groups == 1 ? "k" : "M");
}

std::string StringUtils::ToUnitPresentationCommaOnly(int64_t value) { return Engine::FormatValue(value, "N0"); }

std::string StringUtils::ToUnitPresentationCommaOnly(std::string_view value) {
  std::string text(value);
  for (size_t place = text.size(); place > 3;) text.insert(place -= 3, ",");
  return text;
}

std::string StringUtils::GetParsedSize(int64_t value, int32_t decimalPlaces) {
  static constexpr std::string_view SizeSuffixes[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};
  double size = std::abs(double(value));
  double shownAsThousand = 1000 - std::pow(10.0, -decimalPlaces) / 2;
  size_t suffix = 0;
  for (; size >= shownAsThousand; size /= 1024) ++suffix;
  std::string text = Engine::FormatValue(size, "N" + std::to_string(decimalPlaces));
  return (value < 0 ? "-" : "") + text + " " + std::string(SizeSuffixes[suffix]);
}

// ---- Texts

static void ReplaceAll(std::string& text, std::string_view old, std::string_view replacement) {
  for (size_t at = 0; (at = text.find(old, at)) != std::string::npos; at += replacement.size()) {
    text.replace(at, old.size(), replacement);
  }
}

std::string StringUtils::FormatJsonForAnalytics(std::string_view stringValue) {
  std::string text;
  for (char c : stringValue) {
    if (c == '\t' || c == '\n' || c == '\r') continue;
    bool isBlank = c == ' ' || c == '\v' || c == '\f';
    if (!isBlank) {
      text += c;
    } else if (!text.empty() && text.back() != ' ') {
      text += ' ';
    }
  }
  if (text.ends_with(' ')) text.pop_back();
  for (auto [old, replacement] :
       {std::pair("{ ", "{"), {" }", "}"}, {"[ ", "["}, {" ]", "]"}, {",]", "]"}, {",}", "}"}}) {
    ReplaceAll(text, old, replacement);
  }
  return text;
}

std::string StringUtils::FormatWithColor(std::string_view message, std::string_view colorName) {
  return TryFormat("<color={0}>{1}</color>", colorName, message);
}

bool StringUtils::Contains(std::string_view text, std::string_view value, bool ignoreCase) {
  if (!ignoreCase) return text.find(value) != std::string_view::npos;
  return Engine::ToLower(text).find(Engine::ToLower(value)) != std::string::npos;
}

}  // namespace Quib
