#include "framework/Tables/Unused/CSVReader.h"

#include <sstream>

#include "engine/files/Encoding.h"

namespace Morvent {

static constexpr int _end = std::istream::traits_type::eof();

static std::string_view BytesOf(const Engine::Ref<Engine::TextAsset>& asset) {
  if (!asset) return {};
  return {reinterpret_cast<const char*>(asset->Data.data()), asset->Data.size()};
}

CSVReader::CSVReader(std::string input, char separator)
    : _reader(std::make_shared<std::istringstream>(Engine::DecodeByMark(input))), _separator(separator) {}

CSVReader::CSVReader(Engine::Ref<Engine::TextAsset> input, char separator)
    : _reader(std::make_shared<std::istringstream>(Engine::DecodeByMark(BytesOf(input)))), _separator(separator) {}

CSVReader::CSVReader(Engine::Ref<Engine::TextAsset> input, const std::string& encoding, char separator)
    : _reader(std::make_shared<std::istringstream>(Engine::Decode(BytesOf(input), encoding))), _separator(separator) {}

CSVReader::CSVReader(std::istream& reader, char separator)
    : _reader(std::shared_ptr<void>(), &reader), _separator(separator) {}

bool CSVReader::CanRead() const { return _reader->rdbuf()->sgetc() != _end; }

std::optional<std::vector<std::string>> CSVReader::ReadLine() {
  if (!CanRead()) return std::nullopt;
  return SplitCSVFields(*_reader, _separator);
}

static bool IsLineEnd(int character) { return character == '\r' || character == '\n'; }

static std::string Trimmed(const std::string& text) {
  static constexpr const char* spaces = " \t\n\v\f\r";
  size_t start = text.find_first_not_of(spaces);
  return start == std::string::npos ? "" : text.substr(start, text.find_last_not_of(spaces) - start + 1);
}

// Reads a field and returns true if another one follows in the same record.
static bool ReadField(std::streambuf& source, char separator, std::string& field) {
  bool isQuoted = source.sgetc() == '"';
  if (isQuoted) source.sbumpc();
  while (true) {
    int character = source.sbumpc();
    if (character == _end) return false;
    if (isQuoted && character == '"') {
      if (source.sgetc() == '"') {
        field += char(source.sbumpc());
      } else {
        isQuoted = false;  // text after the closing quote still belongs to the field
      }
    } else if (!isQuoted && char(character) == separator) {
      return true;
    } else if (!isQuoted && IsLineEnd(character)) {
      while (IsLineEnd(source.sgetc())) source.sbumpc();  // skips empty lines
      return false;
    } else {
      field += char(character);
    }
  }
}

std::vector<std::string> CSVReader::SplitCSVFields(std::istream& reader, char separator, bool trim) {
  std::vector<std::string> fields;
  for (bool isMore = true; isMore;) {
    std::string field;
    isMore = ReadField(*reader.rdbuf(), separator, field);
    fields.push_back(trim ? Trimmed(field) : std::move(field));
  }
  return fields;
}

std::vector<std::string> CSVReader::SplitCSVFields(std::istream& reader, bool trim) {
  return SplitCSVFields(reader, ',', trim);
}

std::string CSVReader::Escape(std::string_view text) {
  std::string field = "\"";
  for (char c : text) field.append(c == '"' ? 2 : 1, c);
  return field + '"';
}

}  // namespace Morvent
