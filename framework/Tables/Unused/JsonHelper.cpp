#include "framework/Tables/Unused/JsonHelper.h"

#include "engine/core/Error.h"

namespace Morvent {

// True if an odd number of backslashes precedes a quote, which then belongs to the text.
static bool IsEscaped(std::string_view before) {
  size_t last = before.find_last_not_of('\\');
  return (before.size() - (last + 1)) % 2 == 1;
}

std::string JsonHelper::FormatJson(std::string_view str) {
  std::string text;
  int depth = 0;
  auto breakLine = [&] {
    text += '\n';
    for (int i = 0; i < depth; ++i) text += IndentString;
  };
  bool isInString = false;
  for (size_t i = 0; i < str.size(); ++i) {
    char c = str[i];
    if (c == '"' && !IsEscaped(str.substr(0, i))) isInString = !isInString;
    if (isInString) {
      text += c;
      continue;
    }
    if (c == '}' || c == ']') {
      if (--depth < 0) throw Engine::OutOfRangeError("The JSON text closes more brackets than it opens.", "str");
      breakLine();
    }
    text += c;
    if (c == '{' || c == '[') ++depth;
    if (c == '{' || c == '[' || c == ',') breakLine();
    if (c == ':') text += ' ';
  }
  return text;
}

}  // namespace Morvent
