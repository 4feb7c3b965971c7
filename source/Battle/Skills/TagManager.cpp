#include "source/Battle/Skills/TagManager.h"

#include <array>
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>

#include "engine/core/EnumCount.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "source/Battle/Common/PublishedMap.h"

namespace Quib::Battle {

// Reading takes no lock: a record is complete before any code gets its number, and it never moves.
class KnownTags {
 public:
  struct Record {
    std::string Text;
    std::atomic<int32_t> Folded = -1;
  };

  KnownTags() {
    Add("");
#define ADD(name, text, ...) Add(text);
    GENERAL_TAGS(ADD)
    STATUS_TAGS(ADD)
    STATUS_EFFECTS(ADD)
#undef ADD
  }
  static KnownTags& Get() {
    static KnownTags known;
    return known;
  }
  Record& At(int32_t index) { return _blocks[size_t(index / _blockSize)][size_t(index % _blockSize)]; }
  const int32_t* Find(std::string_view text) const { return _numbers.Find(text); }
  int32_t FindOrAdd(std::string_view text) {
    if (const int32_t* known = Find(text)) return *known;
    std::lock_guard lock(_lock);
    const int32_t* known = Find(text);
    return known ? *known : Add(text);
  }

 private:
  static constexpr int32_t _blockSize = 256;

  int32_t Add(std::string_view text) {
    int32_t number = _count++;
    std::unique_ptr<Record[]>& block = _blocks.at(size_t(number / _blockSize));
    if (!block) block = std::make_unique<Record[]>(_blockSize);
    Record& record = block[size_t(number % _blockSize)];
    record.Text = text;
    return _numbers.Add(text, number);
  }

  std::mutex _lock;
  std::array<std::unique_ptr<Record[]>, 16384> _blocks;
  PublishedMap<int32_t, std::equal_to<>> _numbers;
  int32_t _count = 0;
};

Tag::Tag(std::string_view text) : _index(KnownTags::Get().FindOrAdd(text)) {}

std::optional<Tag> Tag::Find(std::string_view text) {
  const int32_t* index = KnownTags::Get().Find(text);
  return index ? std::optional(Tag(*index)) : std::nullopt;
}

const std::string& Tag::Text() const { return KnownTags::Get().At(_index).Text; }

Tag Tag::Folded() const {
  KnownTags::Record& record = KnownTags::Get().At(_index);
  int32_t folded = record.Folded.load(std::memory_order_acquire);
  if (folded < 0) {
    folded = Tag(Engine::ToLower(record.Text)).Index();
    record.Folded.store(folded, std::memory_order_release);
  }
  return Tag(folded);
}

std::span<const Tag> TagManager::StatusEffect::GetTags(EStatusEffectType statusEffectType) {
  static const auto byType = [] {
    std::array<std::vector<Tag>, Engine::EnumCount<EStatusEffectType>> table;
#define ADD(name, text, type, ...) table[size_t(EStatusEffectType::type)] = {name, __VA_ARGS__};
    STATUS_EFFECTS(ADD)
#undef ADD
    return table;
  }();
  const auto place = size_t(statusEffectType);
  if (place < byType.size() && !byType[place].empty()) return byType[place];
  Engine::Log::Error("Invalid status effect type: " + Engine::EnumName(statusEffectType));
  return {};
}

static std::string GetStatWord(ECharacterStat stat) {
  switch (stat) {
    case ECharacterStat::CurrentHealth:
      return "health";
    case ECharacterStat::CriticalChance:
      return "critical";
    case ECharacterStat::DodgeChance:
      return "dodge";
    case ECharacterStat::CriticalDefense:
      return "critical_defense";
    case ECharacterStat::CriticalDamage:
      return "critical_damage";
    case ECharacterStat::DebuffResistance:
      return "resistance";
    case ECharacterStat::DebuffAccuracy:
      return "accuracy";
    default:
      return Engine::ToLower(Engine::EnumName(stat));
  }
}

std::vector<Tag> TagManager::GetBuffTags(ECharacterStat stat, CustomFloat changeAmount) {
  return {Tag((changeAmount.Sign() >= 0 ? "buff_" : "debuff_") + GetStatWord(stat)),
          Tag(changeAmount.Sign() > 0 ? "buffed" : "debuffed")};
}

std::vector<Tag> TagManager::GetAbsoluteResistanceEffectTags(
    std::span<const EStatusEffectType> statusEffectResistances,
    std::span<const EVadovEffectResist> vadovEffectResistances) {
  std::string prefix(StatusEffect::ABSOLUTE_RESISTANCE_PREFIX);
  std::vector<Tag> tags;
  for (EStatusEffectType type : statusEffectResistances) {
    std::span<const Tag> typeTags = StatusEffect::GetTags(type);
    if (!typeTags.empty()) tags.push_back(Tag(prefix + typeTags[0].Text()));
  }
  for (EVadovEffectResist resist : vadovEffectResistances) {
    tags.push_back(Tag(prefix + "vadov_effect_" + Engine::ToLower(Engine::EnumName(resist))));
  }
  return tags;
}

}  // namespace Quib::Battle
