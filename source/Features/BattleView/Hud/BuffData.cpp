#include "source/Features/BattleView/Hud/BuffData.h"

#include <tuple>

#include "engine/core/Text.h"

namespace Quib {

bool BuffData::IsSame(const BuffData& other) const {
  const auto key = [](const BuffData& buff) {
    return std::tuple(buff.Kind, buff.StatusEffectType, buff.BuffPolarity, buff.PersonalityBuffType, buff.RelatedSkill,
                      Engine::ToLower(buff.SkillId));
  };
  return key(*this) == key(other);
}

}  // namespace Quib
