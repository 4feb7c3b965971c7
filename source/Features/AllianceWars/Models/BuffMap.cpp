#include "source/Features/AllianceWars/Models/BuffMap.h"

#include <algorithm>

#include "protocol/assets.h"
#include "protocol/war_maps.h"
#include "source/Game/BattleData/BattleTexts.h"

namespace Quib {

static constexpr int32_t _powerExponent = -5;  // the server sends 10000 for a tenth

BuffMapSkill::BuffMapSkill(const Client::TBuffMapSkills& record)
    : ActiveSkill(record.ActiveSkill),
      InactiveSkill(record.InactiveSkill),
      ActiveSkillPowerBonus(record.ActiveSkillPowerBonus, _powerExponent),
      InactiveSkillPowerBonus(record.InactiveSkillPowerBonus, _powerExponent) {}

template <class Map, class Key>
static std::string TextIn(const Map& map, const Key& key) {
  const auto found = map.find(key);
  return found == map.end() ? "" : found->second;
}

BuffMap::BuffMap(const Client::TBuffMap& record)
    : Identifier(record.Id),
      Name(record.Name),
      NameLocKey(TextIn(record.LocalizationKeysMap, "TITLE")),
      DescriptionLocKey(TextIn(record.LocalizationKeysMap, "DESCRIPTION")),
      BuffPaletteId(TextIn(record.AssetsMap, Client::TEAssetType::ICON)),
      Weight(record.Weight) {
  for (const auto& [cost, skill] : record.SkillProgressionMap) OrderedBuffs.push_back({cost, BuffMapSkill(skill)});
}

int32_t BuffMap::GetBuffIndexByValue(int32_t value) const {
  return int32_t(std::ranges::upper_bound(OrderedBuffs, value, {}, &Buff::Cost) - OrderedBuffs.begin()) - 1;
}

std::string BuffMap::GetActiveSkillId(int32_t buffIndex) const {
  if (buffIndex < 0 || OrderedBuffs.empty()) return "";
  return OrderedBuffs[std::min(size_t(buffIndex), OrderedBuffs.size() - 1)].BuffMapSkill.ActiveSkill;
}

std::string BuffMap::GetDescription(int32_t buffIndex) const {
  if (buffIndex < 0) return "TEMP_LOC_KEY_NO_BUFF";
  const std::string skill = GetActiveSkillId(buffIndex);
  return skill.empty() ? "" : GetSkillDescription(skill);
}

}  // namespace Quib
