#include "source/Features/BattleView/Hud/CharacterBuffStackSetup.h"

#include "source/Battle/Skills/StatusEffectSets.h"
#include "source/Features/BattleView/Loading/VadovSpecialBuffVfxIconStorage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Battle::EPersonalityBuffType;
using Battle::EStatusEffectType;

DESCRIBE(CharacterBuffStackSetup, Engine::DataAsset, MaxStack, MinCounter, StatusEffects, Personalities, BossBuff,
         AssistBuff, Invalid);

// ---- The order

static int32_t PriorityOf(EStatusEffectType type) {
  const auto ranked = Battle::GetStatusEffectTypes(Battle::EStatusEffectSet::AllStatusEffects);
  return int32_t(ranked.end() - std::ranges::find(ranked, type));  // 0: it has no rank
}

int32_t CharacterBuffStackSetup::GetPriority(const BuffData& buff) {
  static constexpr int32_t last = -1000;
  switch (buff.Kind) {
    case EBuffKind::Boss:
      return 1000;
    case EBuffKind::Special:
      return 999;
    case EBuffKind::Personality:
      if (buff.PersonalityBuffType == EPersonalityBuffType::Friendship) return 998;
      if (buff.PersonalityBuffType == EPersonalityBuffType::Nemesis) return 997;
      return buff.PersonalityBuffType == EPersonalityBuffType::Rivalry ? 996 : last;
    case EBuffKind::StatusEffect:
      return PriorityOf(buff.StatusEffectType);
    case EBuffKind::Assist:
      return last;
  }
  return last;
}

// ---- The look

VadovVfxIconConfig CharacterBuffStackSetup::GetVadovVfxConfigData(const BuffData& buff) const {
  switch (buff.Kind) {
    case EBuffKind::Boss:
      return BossBuff;
    case EBuffKind::Special:
      return LookOfSpecial(buff.BuffStackIcon);
    case EBuffKind::Personality:
      return LookOf(buff.PersonalityBuffType);
    case EBuffKind::StatusEffect:
      return LookOf(buff.StatusEffectType);
    case EBuffKind::Assist:
      return AssistBuff;
  }
  return Invalid;
}

VadovVfxIconConfig CharacterBuffStackSetup::LookOf(EStatusEffectType type) const {
  const auto look = StatusEffects.find(type);
  return look == StatusEffects.end() ? Invalid : look->second;
}

VadovVfxIconConfig CharacterBuffStackSetup::LookOf(EPersonalityBuffType type) const {
  const auto look = Personalities.find(type);
  return look == Personalities.end() ? Invalid : look->second;
}

// A skill gives its special buff a look of its own, or that of another buff.
VadovVfxIconConfig CharacterBuffStackSetup::LookOfSpecial(const std::string& icon) const {
  if (const auto own = The<VadovSpecialBuffVfxIconStorage>()->TryGetIconConfig(icon)) return *own;
  if (const auto status = Engine::EnumValue<EStatusEffectType>(icon, /*ignoreCase=*/true)) return LookOf(*status);
  if (const auto bond = Engine::EnumValue<EPersonalityBuffType>(icon, /*ignoreCase=*/true)) return LookOf(*bond);
  return Invalid;
}

}  // namespace Quib
