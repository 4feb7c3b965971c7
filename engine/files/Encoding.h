#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// Texts that are no UTF-8 in their file: "UTF-16LE", "ISO-8859-1". Broken characters, and those that the encoding
// doesn't have, are left out. NotSupportedError for an encoding that nobody knows.
std::string Decode(std::string_view bytes, const std::string& encoding);
std::string DecodeByMark(std::string_view bytes, const std::string& otherwise = "UTF-8");  // what its first bytes say
std::string Encode(std::string_view text, const std::string& encoding);  // Unicode, UTF-8 too: with its mark

std::vector<std::string> SplitLines(std::string_view text);  // LF, CR, CRLF

}  // namespace Engine
