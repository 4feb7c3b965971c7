#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Error.h"
#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Effects.h"

// Parsers for the simple values in skill data. An invalid text throws an ArgumentError that quotes it.

namespace Quib::Battle {

// Phrases with their meanings. Letter case doesn't matter, but blanks do.
template <class T>
class PhraseTable {
 public:
  PhraseTable(std::string resultName, std::initializer_list<std::pair<std::string_view, T>> phrases)
      : _resultName(std::move(resultName)) {
    for (const auto& [phrase, meaning] : phrases) Add(phrase, meaning);
  }
  void Add(std::string_view phrase, T meaning) { _phrases.emplace(phrase, std::move(meaning)); }
  const T* Find(std::string_view content) const {
    auto found = _phrases.find(content);
    return found == _phrases.end() ? nullptr : &found->second;
  }
  std::vector<std::string> GetPhrases() const {
    std::vector<std::string> phrases;
    for (const auto& [phrase, meaning] : _phrases) phrases.push_back(phrase);
    return phrases;
  }
  const T& Parse(std::string_view content) const {
    if (const T* meaning = Find(content)) return *meaning;
    throw Engine::ArgumentError("Invalid content string for type '" + _resultName + "': '" + std::string(content) +
                                "'");
  }

 private:
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return Engine::EqualIgnoringCase().Hash(text); }
  };
  struct Same {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const { return Engine::EqualIgnoringCase()(a, b); }
  };
  std::string _resultName;
  std::unordered_map<std::string, T, Hash, Same> _phrases;
};

ECharacterStat ParseStat(std::string_view content);
ESkillType ParseSkillType(std::string_view content);
Interval<int32_t> ParseInterval(std::string_view parameter);  // "2", "1-3", a decimal; invalid numbers count as 0
EffectDuration ParseDuration(std::string_view conditionContent, std::string_view durationContent,
                             EDurationTickEvent defaultTickEvent = EDurationTickEvent::TurnEnd);
// "cf(…)"; the default for "" and "none".
CustomFloat ParsePercent(std::string_view percentContent, CustomFloat defaultValue);
// The types are separated by commas, and each is returned once. If throwErrors is false, unknown words are skipped,
// because one text can list both kinds.
std::vector<EStatusEffectType> ParseStatusEffectTypes(std::string_view statusEffectTypeList, bool throwErrors);
std::vector<EVadovEffectResist> ParseEffectResistances(std::string_view effectResistanceList, bool throwErrors);
bool IsEmptyValue(std::string_view text);  // nothing, or "none" among blanks

}  // namespace Quib::Battle
