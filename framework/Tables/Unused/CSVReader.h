#pragma once

#include <istream>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Morvent {

// Reads comma-separated text record by record. Copies share the position.
class CSVReader {
 public:
  CSVReader(std::string input, char separator = ',');
  CSVReader(const char* input, char separator = ',') : CSVReader(std::string(input), separator) {}
  // UTF-8, unless a byte-order mark says otherwise.
  CSVReader(Engine::Ref<Engine::TextAsset> input, char separator = ',');
  CSVReader(Engine::Ref<Engine::TextAsset> input, const std::string& encoding, char separator = ',');
  CSVReader(std::istream& reader, char separator = ',');  // owned by the caller; must outlive the reader

  bool CanRead() const;
  std::optional<std::vector<std::string>> ReadLine();  // empty at the end

  // Reads one record of at least one field. A field in double quotes may contain separators, line breaks, and "" for a
  // quote.
  static std::vector<std::string> SplitCSVFields(std::istream& reader, char separator, bool trim = false);
  static std::vector<std::string> SplitCSVFields(std::istream& reader, bool trim = false);
  static std::string Escape(std::string_view text);  // always in quotes

 private:
  std::shared_ptr<std::istream> _reader;
  char _separator;
};

}  // namespace Morvent
