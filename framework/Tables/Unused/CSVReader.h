#pragma once

#include <istream>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Morvent {

// Reads comma-separated text, record by record. Its copies go on from the same place.
class CSVReader {
 public:
  CSVReader(std::string input, char separator = ',');
  CSVReader(const char* input, char separator = ',') : CSVReader(std::string(input), separator) {}
  CSVReader(Engine::Ref<Engine::TextAsset> input, char separator = ',');  // UTF-8, or what its first bytes say
  CSVReader(Engine::Ref<Engine::TextAsset> input, const std::string& encoding, char separator = ',');
  CSVReader(std::istream& reader, char separator = ',');  // stays the caller's, and must stay there

  bool CanRead() const;
  std::optional<std::vector<std::string>> ReadLine();  // none at the end

  // One record, at least one field. A field in double quotes may hold separators and line ends, and "" for a quote.
  static std::vector<std::string> SplitCSVFields(std::istream& reader, char separator, bool trim = false);
  static std::vector<std::string> SplitCSVFields(std::istream& reader, bool trim = false);
  static std::string Escape(std::string_view text);  // always in quotes

 private:
  std::shared_ptr<std::istream> _reader;
  char _separator;
};

}  // namespace Morvent
