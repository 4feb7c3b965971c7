#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

// A language that the game supports.
struct LanguageConfig {
  std::string Language;               // as the device names it: "English"
  std::string Id;                     // as the files of texts are named: "en_US"
  std::string FontMappingBundlePath;  // what other fonts it needs; may be empty

  static const LanguageConfig English;
  bool operator==(const LanguageConfig&) const = default;
  RECORD(LanguageConfig)
};

// Shipped with the game as "data/LocalizationConfiguration".
struct LocalizationConfiguration : Engine::DataAsset {
  std::string DefaultLanguage, DefaultLanguagesPath;
  std::vector<LanguageConfig> AvailableLanguages;

  // Returns the device's language if the game supports it, else the default one, else the first. If there are none at
  // all, returns English.
  const LanguageConfig& Choose(std::string_view deviceLanguage) const;
  DESCRIBED(LocalizationConfiguration)
};

}  // namespace Quib
