#include "source/Common/Bindings/TypedLetters.h"

#include <unicode/regex.h>
#include <unicode/uchar.h>

#include <memory>

#include "engine/core/Error.h"

namespace Quib {

bool TypedLetters::IsPictogram(char32_t letter) {
  // A letter with two units in UTF-16 is a pictogram, unless it belongs to a script: rare Chinese names, Adlam, Osage.
  if (letter > 0xFFFF) return (U_GET_GC_MASK(letter) & (U_GC_L_MASK | U_GC_M_MASK | U_GC_N_MASK)) == 0;
  return u_charType(UChar32(letter)) == U_OTHER_SYMBOL;
}

bool TypedLetters::IsWhiteSpace(char32_t letter) { return u_isUWhiteSpace(UChar32(letter)); }

std::string TypedLetters::Replace(const std::string& text, const std::string& pattern, const std::string& replacement) {
  const auto input = icu::UnicodeString::fromUTF8(text);  // read while it is matched
  UErrorCode status = U_ZERO_ERROR;
  icu::RegexMatcher matcher(icu::UnicodeString::fromUTF8(pattern), input, 0, status);
  const icu::UnicodeString replaced = matcher.replaceAll(icu::UnicodeString::fromUTF8(replacement), status);
  if (U_FAILURE(status)) {
    throw Engine::FormatError("Invalid character pattern '" + pattern + "': " + u_errorName(status) + ".");
  }
  std::string result;
  return replaced.toUTF8String(result);
}

}  // namespace Quib
