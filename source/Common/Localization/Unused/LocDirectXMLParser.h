#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

namespace Quib {

// One language of an export of the translators' tool.
struct LocalizeDirectToCsvMapper {
  std::string Language;
  std::unordered_map<std::string, std::string> LocalizationKeyValue;
};

// Reads such an export. What is not translated yet stands in the default language, or as its key.
struct LocDirectXMLParser {
  using Texts = std::unordered_map<std::string, std::string>;
  struct Result {
    Texts defaultLanguageDictionary, languageDictionary;
  };
  // Languages as "en_US". No XML: throws FormatError.
  static Result Parse(std::string_view xml, std::string_view defaultLanguageID, std::string_view languageID);
};

}  // namespace Quib
