#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "source/Battle/Common/CustomFloat.h"

namespace Quib {

namespace Client {
struct TBuffMap;
struct TBuffMapSkills;
}  // namespace Client

// The effect of one level of a buff: while its node stands (active), and once the node is beaten (inactive).
struct BuffMapSkill {
  std::string ActiveSkill, InactiveSkill;
  Battle::CustomFloat ActiveSkillPowerBonus, InactiveSkillPowerBonus;  // 0.1: a tenth more power

  BuffMapSkill() = default;
  explicit BuffMapSkill(const Client::TBuffMapSkills& record);
  bool operator==(const BuffMapSkill&) const = default;
  Battle::CustomFloat GetSkillPowerBonus(bool isNodeExhausted) const {
    return isNodeExhausted ? InactiveSkillPowerBonus : ActiveSkillPowerBonus;
  }
};

struct Buff {
  int32_t Cost = 0;  // war coins that all members must have donated together
  Quib::BuffMapSkill BuffMapSkill;
};

// A buff that an alliance pays for.
class BuffMap : public Engine::Object {
 public:
  std::string Identifier, Name, NameLocKey, DescriptionLocKey;
  std::string BuffPaletteId;       // the id of the asset with its icon and colours
  std::vector<Buff> OrderedBuffs;  // its levels, the cheapest first
  int32_t Weight = 0;              // the store sorts by it, the lowest first

  explicit BuffMap(const Client::TBuffMap& record);
  int32_t GetBuffIndexByValue(int32_t value) const;       // the highest level that `value` coins unlock; -1: none
  std::string GetActiveSkillId(int32_t buffIndex) const;  // past the last level: that of the last one
  std::string GetDescription(int32_t buffIndex) const;
};

}  // namespace Quib
