/*
 * Describes the supported languages to the engine and chooses the one to play in.
 */
#include "source/Common/Localization/LanguageConfig.h"

namespace Quib {

DESCRIBE(LanguageConfig, void, Language, Id, FontMappingBundlePath);
const LanguageConfig LanguageConfig::English{"English", "en_US", ""};

DESCRIBE(LocalizationConfiguration, Engine::DataAsset, DefaultLanguage, DefaultLanguagesPath, AvailableLanguages);

const LanguageConfig& LocalizationConfiguration::Choose(std::string_view deviceLanguage) const {
  const LanguageConfig* chosen = AvailableLanguages.empty() ? &LanguageConfig::English : &AvailableLanguages[0];
  // The device's language comes second so that it overwrites the default: with "English" as
  // default and "German" on the device, German wins if it is available, and English stays if it
  // isn't.
  for (std::string_view language : {std::string_view(DefaultLanguage), deviceLanguage}) {
    for (const LanguageConfig& available : AvailableLanguages) {
      if (available.Language == language) chosen = &available;  // the last match counts
    }
  }
  return *chosen;
}

}  // namespace Quib
