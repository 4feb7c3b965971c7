/*
 * Splits a file of texts into keys and texts without copying them: the map holds views into _file.
 * Only texts with a lone backslash are copied, to _corrected, where each such backslash is
 * doubled. Unescape can then treat every pair in a text alike.
 */
#include "source/Common/Localization/LocaleTable.h"

#include <algorithm>

namespace Quib {

// The two belong together by position: the letter n at index 1 stands for the line feed at index
// 1.
static constexpr std::string_view _escapes = "\\nrt", _escaped = "\\\n\r\t";

// Finds a backslash that doesn't begin an escape sequence. Returns npos if there is none.
static size_t FindLoneBackslash(std::string_view text, size_t from = 0) {
  while ((from = text.find('\\', from)) != std::string_view::npos) {
    if (from + 1 == text.size() || _escapes.find(text[from + 1]) == std::string_view::npos) break;
    // Skips both characters, so the second backslash of a pair isn't taken for the start of
    // another escape.
    from += 2;
  }
  return from;
}

LocaleTable::LocaleTable(std::string file) : _file(std::move(file)) {
  _texts.reserve(size_t(std::count(_file.begin(), _file.end(), '\n')) + 1);
  std::string_view rest = _file;
  while (!rest.empty()) {
    // "\r\n" yields an additional empty line, which ReadLine ignores for lack of a separator.
    size_t end = std::min(rest.find_first_of("\r\n"), rest.size());
    ReadLine(rest.substr(0, end));
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
}

void LocaleTable::ReadLine(std::string_view line) {
  size_t separator = line.find(Separator);
  // Only the first separator counts: "a|b|c" is the key "a" with the text "b|c". A line with an
  // empty key or text is dropped, so that key counts as missing.
  if (separator == std::string_view::npos || separator == 0 || separator + 1 == line.size()) return;
  std::string_view text = line.substr(separator + 1);
  if (size_t at = FindLoneBackslash(text); at != std::string_view::npos) {
    // A deque doesn't move its elements when it grows at the end, so earlier views into it stay
    // valid.
    std::string& corrected = _corrected.emplace_back(text);
    // "C:\dir" becomes "C:\\dir". The search goes on behind the new pair.
    for (; at != std::string::npos; at = FindLoneBackslash(corrected, at + 2)) corrected.insert(at, 1, '\\');
    text = corrected;
  }
  // If a key occurs twice, the later line wins.
  _texts[line.substr(0, separator)] = text;
}

std::string LocaleTable::Unescape(std::string_view text) {
  std::string plain;
  plain.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    size_t escape = text[i] == '\\' && i + 1 < text.size() ? _escapes.find(text[i + 1]) : std::string_view::npos;
    if (escape == std::string_view::npos) {
      plain += text[i];
    } else {
      plain += _escaped[escape];
      ++i;
    }
  }
  return plain;
}

}  // namespace Quib
