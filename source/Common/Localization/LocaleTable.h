#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Quib {

// The texts of one table file. Each line is a key, "|" and its text; other lines are ignored. The texts live as long as
// the table.
class LocaleTable {
 public:
  static constexpr char Separator = '|';

  explicit LocaleTable(std::string file);
  LocaleTable(const LocaleTable&) = delete;

  const std::string_view* Find(std::string_view key) const {  // null: no such key
    auto found = _texts.find(key);
    return found == _texts.end() ? nullptr : &found->second;
  }
  size_t Count() const { return _texts.size(); }

  // Replaces "\n", "\r", "\t" and "\\" by the characters that they stand for. The table's texts still contain these
  // escapes. Any other backslash in the file is meant literally, so the table doubles it.
  static std::string Unescape(std::string_view text);

 private:
  void ReadLine(std::string_view line);

  std::string _file;
  std::deque<std::string> _corrected;  // texts that differ from the file
  std::unordered_map<std::string_view, std::string_view> _texts;
};

}  // namespace Quib
