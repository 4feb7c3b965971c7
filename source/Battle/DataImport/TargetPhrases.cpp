#include "source/Battle/DataImport/TargetPhrases.h"

#include <cctype>

#include "source/Battle/DataImport/ValuePhrases.h"

namespace Quib::Battle {

// The words of the type's name, such as "All Enemies". Only one type has a phrase of its own.
static std::string GetPhrase(ETargetType targetType) {
  if (targetType == ETargetType::SelectedTarget) return "Target Enemy";
  std::string phrase;
  for (char letter : Engine::EnumName(targetType)) {
    if (!phrase.empty() && std::isupper(letter)) phrase += ' ';
    phrase += letter;
  }
  return phrase;
}

static PhraseTable<ETargetType> GetPhrases() {
  PhraseTable<ETargetType> phrases("ETargetType", {});
  for (ETargetType targetType : Engine::EnumValues<ETargetType>()) {
    if (targetType != ETargetType::None) phrases.Add(GetPhrase(targetType), targetType);
  }
  return phrases;
}

ETargetType ParseTargetType(std::string_view content, ETargetType fallbackTargetType) {
  static const PhraseTable<ETargetType> phrases = GetPhrases();
  if (content.empty() || content == " " || Engine::EqualIgnoringCase()(content, "none")) return fallbackTargetType;
  return phrases.Parse(content);
}

}  // namespace Quib::Battle
