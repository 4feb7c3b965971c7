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
class LocalizationService;

// What one level of a buff does: as long as its node stands, and once that is beaten.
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
  int32_t Cost = 0;  // war coins that all members have given for it together
  Quib::BuffMapSkill BuffMapSkill;
};

// A buff that an alliance pays for. Texts are keys.
class BuffMap : public Engine::Object {
 public:
  std::string Identifier, Name, NameLocKey, DescriptionLocKey;
  std::string BuffPaletteId;       // the asset of its icon and colours
  std::vector<Buff> OrderedBuffs;  // its levels, the cheapest first
  int32_t Weight = 0;              // its place in the store, the lowest first

  explicit BuffMap(const Client::TBuffMap& record);
  int32_t GetBuffIndexByValue(int32_t value) const;       // the highest level that so many coins unlock; -1: none
  std::string GetActiveSkillId(int32_t buffIndex) const;  // past the last level: the last one's
  std::string GetDescription(int32_t buffIndex, LocalizationService& texts) const;
};

}  // namespace Quib
