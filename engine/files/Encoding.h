#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// Converts text from and to other encodings, such as "UTF-16LE" or "ISO-8859-1". Invalid characters and those missing
// in the encoding are left out. Throws NotSupportedError for an unknown encoding.
std::string Decode(std::string_view bytes, const std::string& encoding);
// Chooses the encoding by the byte-order mark.
std::string DecodeByMark(std::string_view bytes, const std::string& otherwise = "UTF-8");
// Adds a byte-order mark for Unicode encodings, including UTF-8.
std::string Encode(std::string_view text, const std::string& encoding);

std::vector<std::string> SplitLines(std::string_view text);  // LF, CR, CRLF

}  // namespace Engine
