#pragma once

#include <cstdint>
#include <locale>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Type.h"
#include "framework/Tables/Unused/CSVReader.h"

namespace Morvent {

// Numbers read from comma-separated text: a header, then one line per row that starts with the row's key.
struct NumberTable {
  std::vector<std::string> Header, Keys;
  std::vector<std::vector<float>> Values;

  // `cultureInfo` determines the number format; a cell without a number gives 0. Throws FormatError if the header is
  // missing or a line has the wrong number of fields.
  static NumberTable Read(CSVReader reader, const std::locale& cultureInfo);
};

void WarnOfRepeatedKey(const std::string& text);

// Gives access to the cells by row and column index. TableReader<TLine> also finds rows by the enumerator named in
// their key, in any letter case; TableReader<TLine, TColumn> also finds columns by the one in the header.
template <class... Keys>
class TableReader;

template <>
class TableReader<> {
 public:
  static TableReader ReadFromCSV(CSVReader reader, const std::locale& cultureInfo = std::locale::classic()) {
    return TableReader(NumberTable::Read(std::move(reader), cultureInfo));
  }
  float GetValue(int32_t lineIndex, int32_t columnIndex) const;

 protected:
  explicit TableReader(NumberTable table) : _values(std::move(table.Values)) {}

  template <class T>
  static T ParseValue(const std::string& text) {  // T() if it isn't the name of an enumerator
    if constexpr (Engine::HasNames<T>) {
      for (const auto& [value, name] : TableOf(T()).All()) {
        if (Engine::EqualIgnoringCase()(name, text)) return T(value);
      }
    }
    return T();
  }
  // Of equal keys, the first one counts.
  template <class T>
  static std::unordered_map<T, int32_t> IndexKeys(const std::vector<std::string>& texts, size_t first) {
    std::unordered_map<T, int32_t> indexes;
    for (size_t i = first; i < texts.size(); ++i) {
      if (!indexes.emplace(ParseValue<T>(texts[i]), int32_t(i - first)).second) WarnOfRepeatedKey(texts[i]);
    }
    return indexes;
  }
  template <class T>
  static int32_t IndexOf(const std::unordered_map<T, int32_t>& indexes, const T& key, const char* what) {
    auto found = indexes.find(key);
    if (found == indexes.end()) throw Engine::ArgumentError(std::string(what) + Engine::Any(key).ToText());
    return found->second;
  }

 private:
  std::vector<std::vector<float>> _values;
};

template <class TLine>
class TableReader<TLine> : public TableReader<> {
 public:
  static TableReader ReadFromCSV(CSVReader reader, const std::locale& cultureInfo = std::locale::classic()) {
    return TableReader(NumberTable::Read(std::move(reader), cultureInfo));
  }
  using TableReader<>::GetValue;
  float GetValue(TLine line, int32_t columnIndex) const {
    return GetValue(IndexOf(_lineIndexConverter, line, "Invalid line: "), columnIndex);
  }

 protected:
  explicit TableReader(const NumberTable& table)
      : TableReader<>(table), _lineIndexConverter(IndexKeys<TLine>(table.Keys, 0)) {}

 private:
  std::unordered_map<TLine, int32_t> _lineIndexConverter;
};

template <class TLine, class TColumn>
class TableReader<TLine, TColumn> : public TableReader<TLine> {
 public:
  static TableReader ReadFromCSV(CSVReader reader, const std::locale& cultureInfo = std::locale::classic()) {
    return TableReader(NumberTable::Read(std::move(reader), cultureInfo));
  }
  using TableReader<TLine>::GetValue;
  float GetValue(TLine line, TColumn column) const {
    return GetValue(line, this->IndexOf(_columnIndexConverter, column, "Invalid column: "));
  }

 private:
  explicit TableReader(const NumberTable& table)  // the header's first field belongs to the column of keys
      : TableReader<TLine>(table), _columnIndexConverter(this->template IndexKeys<TColumn>(table.Header, 1)) {}

  std::unordered_map<TColumn, int32_t> _columnIndexConverter;
};

}  // namespace Morvent
