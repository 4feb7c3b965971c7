#include "source/Battle/Skills/TagManager.h"

#include <atomic>
#include <cstdio>
#include <functional>
#include <memory>
#include <mutex>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Battle/Common/PublishedMap.h"

namespace Quib::Battle {

// Reading takes no lock: a record stands in its place before anybody gets its number, and never moves.
class KnownTags {
 public:
  struct Record {
    std::string Text;
    std::atomic<int32_t> Folded = -1;
  };

  KnownTags() {
    Add("");
#define ADD(name, text) Add(text);
    GENERAL_TAGS(ADD)
    STATUS_TAGS(ADD)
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

struct StatusTags {
  EStatusEffectType Type;
  int32_t Count;
  Tag Tags[4];
};
using Status = TagManager::StatusEffect;
static constexpr StatusTags _tagMap[] = {
    {EStatusEffectType::Taunt, 2, {Status::Taunt, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::Hidden, 2, {Status::Hidden, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::SureCounter, 2, {Status::SureCounter, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::SureCritical, 2, {Status::SureCritical, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::SureDodge, 2, {Status::SureDodge, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::HealOverTime, 2, {Status::HealOverTime, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::AttackUp, 2, {Status::AttackUp, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::DefenseUp, 2, {Status::DefenseUp, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::SpeedUp, 2, {Status::SpeedUp, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::CounterChanceUp, 2, {Status::CounterChanceUp, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::CriticalChanceUp, 2, {Status::CriticalChanceUp, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::DodgeChanceUp, 2, {Status::DodgeChanceUp, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::DamageImmunity, 2, {Status::DamageImmunity, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::IgnoreDamageImmunity, 2, {Status::IgnoreDamageImmunity, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::PiercingUp, 2, {Status::PIERCING_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::CriticalDamageUp, 2, {Status::CRITICAL_DAMAGE_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::CriticalDefenseUp, 2, {Status::CRITICAL_DEFENSE_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::SureDebuffResistance, 2, {Status::SURE_DEBUFF_RESISTANCE, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::SureDebuffAccuracy, 2, {Status::SURE_DEBUFF_ACCURACY, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::DebuffResistanceUp, 2, {Status::DEBUFF_RESISTANCE_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::DebuffAccuracyUp, 2, {Status::DEBUFF_ACCURACY_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::HasRevived, 2, {Status::HAS_REVIVED, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::HealingUp, 2, {Status::HEALING_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::RecoveryUp, 2, {Status::RECOVERY_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::DamageUp, 2, {Status::DAMAGE_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::DamageResistanceUp, 2, {Status::DAMAGE_RESISTANCE_UP, Status::POSITIVE_EFFECT}},
    {EStatusEffectType::DenyCounter, 2, {Status::DenyCounter, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DenyCritical, 2, {Status::DenyCritical, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DenyDodge, 2, {Status::DenyDodge, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DamageOverTime, 2, {Status::DamageOverTime, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::AttackDown, 2, {Status::AttackDown, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DefenseDown, 2, {Status::DefenseDown, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::SpeedDown, 2, {Status::SpeedDown, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::CounterChanceDown, 2, {Status::CounterChanceDown, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::CriticalChanceDown, 2, {Status::CriticalChanceDown, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DodgeChanceDown, 2, {Status::DodgeChanceDown, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::Chilly, 2, {Status::Chilly, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::PiercingDown, 2, {Status::PIERCING_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::CriticalDamageDown, 2, {Status::CRITICAL_DAMAGE_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::CriticalDefenseDown, 2, {Status::CRITICAL_DEFENSE_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DenyDebuffResistance, 2, {Status::DENY_DEBUFF_RESISTANCE, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DenyDebuffAccuracy, 2, {Status::DENY_DEBUFF_ACCURACY, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DebuffAccuracyDown, 2, {Status::DEBUFF_ACCURACY_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DebuffResistanceDown, 2, {Status::DEBUFF_RESISTANCE_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::HealingDown, 2, {Status::HEALING_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::RecoveryDown, 2, {Status::RECOVERY_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DamageDown, 2, {Status::DAMAGE_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::DamageResistanceDown, 2, {Status::DAMAGE_RESISTANCE_DOWN, Status::NEGATIVE_EFFECT}},
    {EStatusEffectType::Stun, 4, {Status::Stun, Status::NEGATIVE_EFFECT, Status::IS_DISARMED, Status::IS_DISABLED}},
    {EStatusEffectType::Frozen, 4, {Status::Frozen, Status::NEGATIVE_EFFECT, Status::IS_DISARMED, Status::IS_DISABLED}},
    {EStatusEffectType::Silence, 3, {Status::Silence, Status::NEGATIVE_EFFECT, Status::IS_DISARMED}},
};

std::span<const Tag> TagManager::StatusEffect::GetTags(EStatusEffectType statusEffectType) {
  static const auto byType = [] {
    std::array<std::span<const Tag>, 56> table;
    for (const StatusTags& entry : _tagMap) table[size_t(entry.Type)] = {entry.Tags, size_t(entry.Count)};
    return table;
  }();
  size_t place = size_t(statusEffectType);
  if (place < byType.size() && !byType[place].empty()) return byType[place];
  std::fprintf(stderr, "Invalid status effect type: %s\nint value: %d\n", Engine::EnumName(statusEffectType).c_str(),
               int32_t(statusEffectType));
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
