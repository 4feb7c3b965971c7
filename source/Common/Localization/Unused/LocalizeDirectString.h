#pragma once

#include <string>

namespace Quib {

// A text of a translators' project.
struct LocalizeDirectString {
  std::string Key, EnglishDefaultText, LocalizedValue, LanguageCode;
  std::string Context;  // tells translators where players read it
  bool IsInLocalizeDirect = false;
};

}  // namespace Quib
