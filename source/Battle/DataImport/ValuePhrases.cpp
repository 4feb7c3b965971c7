#include "source/Battle/DataImport/ValuePhrases.h"

#include <algorithm>

#include "source/Battle/Common/NameInWords.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/Skills/StatusEffectSets.h"

namespace Quib::Battle {

ECharacterStat ParseStat(std::string_view content) {
  using enum ECharacterStat;
  static const PhraseTable<ECharacterStat> phrases("ECharacterStat",
                                                   {{"Current HP", CurrentHealth},
                                                    {"Max HP", MaxHealth},
                                                    {"Attack", Attack},
                                                    {"Defense", Defense},
                                                    {"Speed", Speed},
                                                    {"Piercing", Piercing},
                                                    {"Critical Damage", CriticalDamage},
                                                    {"Critical Defense", CriticalDefense},
                                                    {"Counter Chance", CounterChance},
                                                    {"Critical Chance", CriticalChance},
                                                    {"Dodge Chance", DodgeChance},
                                                    {"Lifesteal", Lifesteal},
                                                    {"Ignore Defense", IgnoreDefense},
                                                    {"Ignore Dodge", IgnoreDodge},
                                                    {"Ignore Counter", IgnoreCounter},
                                                    {"Debuff Resistance", DebuffResistance},
                                                    {"Debuff Accuracy", DebuffAccuracy},
                                                    {"Outgoing Heal Efficiency", OutgoingHealEfficiency},
                                                    {"Incoming Heal Efficiency", IncomingHealEfficiency},
                                                    {"Outgoing Damage Multiplier", OutgoingDamageMultiplier},
                                                    {"Incoming Damage Multiplier", IncomingDamageMultiplier}});
  return phrases.Parse(content);
}

ESkillType ParseSkillType(std::string_view content) {
  using enum ESkillType;
  static const PhraseTable<ESkillType> phrases("ESkillType", {{"on tap", Active},
                                                              {"none", None},
                                                              {"invisible", Invisible},
                                                              {"passive", Passive},
                                                              {"friendship", Friendship},
                                                              {"rivalry", Rivalry},
                                                              {"nemesis", Nemesis},
                                                              {"injectable", Injectable},
                                                              {"gadget", Gadget}});
  return phrases.Parse(content);
}

// "1-3" and "1 3" are both two numbers; nothing here can be negative.
static std::vector<std::string_view> SplitNumbers(std::string_view text) {
  static constexpr std::string_view separators = "- ";
  std::vector<std::string_view> pieces;
  while ((text = text.substr(std::min(text.find_first_not_of(separators), text.size()))) != "") {
    pieces.push_back(text.substr(0, text.find_first_of(separators)));
    text.remove_prefix(pieces.back().size());
  }
  return pieces;
}

Interval<int32_t> ParseInterval(std::string_view parameter) {
  CustomFloat decimal;
  if (CustomFloat::TryParse(parameter, decimal)) return Interval(decimal.ToInt());
  std::vector<std::string_view> pieces = SplitNumbers(parameter);
  if (pieces.empty() || pieces.size() > 2) {
    throw Engine::ArgumentError("Invalid power value: \"" + std::string(parameter) + "\"");
  }
  Interval<int32_t> interval;  // invalid numbers count as 0
  ReadInteger(pieces.front(), interval.LowerBound);
  ReadInteger(pieces.back(), interval.UpperBound);
  return interval;
}

static bool IsSame(std::string_view a, std::string_view b) { return Engine::EqualIgnoringCase()(a, b); }

EffectDuration ParseDuration(std::string_view conditionContent, std::string_view durationContent,
                             EDurationTickEvent defaultTickEvent) {
  std::string_view word = TrimBlanks(durationContent);
  if (IsSame(word, "instant")) return EffectDuration::Instant();
  if (IsSame(word, "permanent")) return EffectDuration::Permanent();
  if (IsSame(word, "toggle")) return EffectDuration::Toggle();
  if (IsSame(word, "has skill")) return EffectDuration::HasSkill();

  std::vector<std::string_view> pieces = SplitNumbers(durationContent);
  Interval<int32_t> ticks;
  bool isRead = (pieces.size() == 1 || pieces.size() == 2) && ReadInteger(pieces.front(), ticks.LowerBound) &&
                ReadInteger(pieces.back(), ticks.UpperBound);
  if (isRead && pieces.size() == 1 && ticks.LowerBound == 0) {  // as long as one skill, or one hit
    bool isForOneHit = IsSame(conditionContent, "x has tag y on damage activation");
    return {isForOneHit ? EDurationTickEvent::Damage : EDurationTickEvent::Skill};
  }
  if (isRead && ticks.LowerBound > 0 && ticks.UpperBound > 0) return {defaultTickEvent, ticks};
  throw Engine::ArgumentError("Invalid duration value found: \"" + std::string(durationContent) + "\"",
                              "durationContent");
}

CustomFloat ParsePercent(std::string_view percentContent, CustomFloat defaultValue) {
  CustomFloat percent;
  if (CustomFloat::TryParse(percentContent, percent)) return percent;
  if (percentContent.empty() || IsSame(percentContent, "none")) return defaultValue;
  throw Engine::ArgumentError("Invalid percent string: \"" + std::string(percentContent) + "\"", "percentContent");
}

template <class T>
static std::vector<T> ParseList(const PhraseTable<std::vector<T>>& phrases, std::string_view list, bool throwErrors) {
  std::vector<T> all;
  for (size_t start = 0; start <= list.size();) {
    size_t end = std::min(list.find(',', start), list.size());
    std::string_view phrase = TrimBlanks(list.substr(start, end - start));
    start = end + 1;
    const std::vector<T>* meaning = throwErrors ? &phrases.Parse(phrase) : phrases.Find(phrase);
    if (!meaning) continue;
    for (T one : *meaning) {
      if (std::ranges::find(all, one) == all.end()) all.push_back(one);
    }
  }
  return all;
}

// Each by its name in words: "Critical Defense Up".
template <class E>
static PhraseTable<std::vector<E>> NameAll(std::string resultName, std::initializer_list<E> unnamed) {
  PhraseTable<std::vector<E>> phrases(std::move(resultName), {});
  for (E value : Engine::EnumValues<E>()) {
    if (std::ranges::find(unnamed, value) == unnamed.end()) phrases.Add(NameInWords(value), {value});
  }
  return phrases;
}

static PhraseTable<std::vector<EStatusEffectType>> NameStatusEffects() {
  using enum EStatusEffectType;
  using enum EStatusEffectSet;
  static constexpr std::pair<std::string_view, EStatusEffectSet> sets[] = {
      {"Any Status Effect", AllStatusEffects},
      {"Any Positive", PositiveStatusEffects},
      {"Any Negative", NegativeStatusEffects},
      {"Any Stat Up", StatUpStatusEffects},
      {"Any Stat Down", StatDownStatusEffects},
      {"Any Special Stat Up", SpecialStatUpStatusEffects},
      {"Any Special Stat Down", SpecialStatDownStatusEffects}};
  // Data can't name these types, which only the rules use.
  auto phrases = NameAll("EStatusEffectType[]", {None, HasRevived, Sturdy, IdleSwap, RetroFrozen, RetroHidden});
  for (const auto& [phrase, set] : sets) {
    const auto types = GetStatusEffectTypes(set);
    phrases.Add(phrase, {types.begin(), types.end()});
  }
  return phrases;
}

std::vector<EStatusEffectType> ParseStatusEffectTypes(std::string_view statusEffectTypeList, bool throwErrors) {
  static const auto phrases = NameStatusEffects();
  return ParseList(phrases, statusEffectTypeList, throwErrors);
}

std::vector<EVadovEffectResist> ParseEffectResistances(std::string_view effectResistanceList, bool throwErrors) {
  static const auto phrases = NameAll("EVadovEffectResist[]", {EVadovEffectResist::None});
  return ParseList(phrases, effectResistanceList, throwErrors);
}

bool IsEmptyValue(std::string_view text) { return text.empty() || IsSame(TrimBlanks(text), "none"); }

}  // namespace Quib::Battle
