#include "framework/Tables/Unused/TableReader.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "engine/core/Log.h"

namespace Morvent {

namespace {
// The symbols that a culture uses in numbers.
struct NumberMarks {
  explicit NumberMarks(const std::locale& culture)
      : Decimal(std::use_facet<std::numpunct<char>>(culture).decimal_point()),
        Group(std::use_facet<std::numpunct<char>>(culture).thousands_sep()),
        Currency(std::use_facet<std::moneypunct<char>>(culture).curr_symbol()) {
    if (Currency.empty()) Currency = "\u00A4";
  }
  char Decimal, Group;
  std::string Currency;
};
}  // namespace

static bool Strip(std::string_view& text, std::string_view mark) {  // removes `mark` from the start or the end
  if (text.starts_with(mark)) {
    text.remove_prefix(mark.size());
  } else if (text.ends_with(mark)) {
    text.remove_suffix(mark.size());
  } else {
    return false;
  }
  return true;
}

static bool StripSign(std::string_view& text, bool& isNegative) {
  bool isInBrackets = text.starts_with('(') && text.ends_with(')');
  if (isInBrackets) text = text.substr(1, text.size() - 2);
  isNegative = isInBrackets || Strip(text, "-");
  return isNegative || Strip(text, "+");
}

// "1,234.5", " +2 ", "3-", "(4)", "1e3", "$5"
static float ParseNumber(std::string_view text, const NumberMarks& marks) {
  bool hasSign = false;
  bool hasCurrency = false;
  bool isNegative = false;
  while (Strip(text, " ") || Strip(text, "\t") || (!hasSign && (hasSign = StripSign(text, isNegative))) ||
         (!hasCurrency && (hasCurrency = Strip(text, marks.Currency)))) {}
  std::string digits(text);
  auto decimal = std::find(digits.begin(), digits.end(), marks.Decimal);
  if (digits.empty() || (!std::isdigit(uint8_t(digits[0])) && decimal != digits.begin())) return 0;
  if (decimal != digits.end()) *decimal = '.';
  digits.erase(std::remove(digits.begin(), decimal, marks.Group), decimal);

  float number = 0;
  auto [stop, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  if (error != std::errc() || stop != digits.data() + digits.size()) return 0;
  return isNegative ? -number : number;
}

NumberTable NumberTable::Read(CSVReader reader, const std::locale& cultureInfo) {
  NumberMarks marks(cultureInfo);
  NumberTable table;
  auto header = reader.ReadLine();
  if (!header) throw Engine::FormatError("No header found! check your input");
  table.Header = std::move(*header);
  while (auto line = reader.ReadLine()) {
    if (line->size() != table.Header.size()) {
      throw Engine::FormatError("Invalid line length. Expected: " + std::to_string(table.Header.size()) +
                                " Found: " + std::to_string(line->size()));
    }
    auto& row = table.Values.emplace_back();
    for (size_t i = 1; i < line->size(); ++i) row.push_back(ParseNumber((*line)[i], marks));
    table.Keys.push_back(std::move(line->front()));
  }
  return table;
}

void WarnOfRepeatedKey(const std::string& text) {
  Engine::Log::Warning("Line key " + text + " present more than once");
}

float TableReader<>::GetValue(int32_t lineIndex, int32_t columnIndex) const {
  if (size_t(lineIndex) >= _values.size() || size_t(columnIndex) >= _values[size_t(lineIndex)].size()) {
    throw Engine::OutOfRangeError("The table has no cell " + std::to_string(lineIndex) + ", " +
                                  std::to_string(columnIndex));
  }
  return _values[size_t(lineIndex)][size_t(columnIndex)];
}

}  // namespace Morvent
