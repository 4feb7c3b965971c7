#include "engine/files/Encoding.h"

#include <iconv.h>

#include <algorithm>

#include "engine/core/Error.h"

namespace Engine {

using namespace std::string_view_literals;

static constexpr std::pair<std::string_view, std::string_view> _marks[] = {{"\xEF\xBB\xBF"sv, "UTF-8"},
                                                                           {"\xFF\xFE\0\0"sv, "UTF-32LE"},
                                                                           {"\0\0\xFE\xFF"sv, "UTF-32BE"},
                                                                           {"\xFF\xFE"sv, "UTF-16LE"},
                                                                           {"\xFE\xFF"sv, "UTF-16BE"}};

static std::string Convert(std::string_view bytes, const std::string& from, const std::string& to,
                           const std::string& encoding) {
  iconv_t converter = iconv_open((to + "//IGNORE").c_str(), from.c_str());
  if (reinterpret_cast<intptr_t>(converter) == -1)
    throw NotSupportedError("Unknown text encoding: " + encoding, "encoding");
  std::string text(bytes.size() * 4 + 4, '\0');
  char* source = const_cast<char*>(bytes.data());
  char* target = text.data();
  size_t sourceLeft = bytes.size();
  size_t targetLeft = text.size();
  size_t last;
  do {  // in long texts, iconv stops after a character that it has left out
    last = sourceLeft;
    iconv(converter, &source, &sourceLeft, &target, &targetLeft);
  } while (sourceLeft > 0 && sourceLeft < last);
  iconv_close(converter);
  text.resize(text.size() - targetLeft);
  return text;
}

std::string Decode(std::string_view bytes, const std::string& encoding) {
  return Convert(bytes, encoding, "UTF-8", encoding);
}

std::string DecodeByMark(std::string_view bytes, const std::string& otherwise) {
  for (const auto& [mark, encoding] : _marks) {
    if (bytes.starts_with(mark)) return Decode(bytes.substr(mark.size()), std::string(encoding));
  }
  return otherwise == "UTF-8" ? std::string(bytes) : Decode(bytes, otherwise);
}

std::string Encode(std::string_view text, const std::string& encoding) {
  const auto marked = std::ranges::find(_marks, encoding, [](const auto& entry) { return entry.second; });
  const std::string mark(marked == std::end(_marks) ? ""sv : marked->first);
  return mark + Convert(text, "UTF-8", encoding, encoding);
}

std::vector<std::string> SplitLines(std::string_view text) {
  std::vector<std::string> lines;
  for (size_t start = 0; start < text.size();) {
    const size_t end = std::min(text.find_first_of("\r\n", start), text.size());
    lines.emplace_back(text.substr(start, end - start));
    start = end + (text.substr(end, 2) == "\r\n" ? 2 : 1);
  }
  return lines;
}

}  // namespace Engine
