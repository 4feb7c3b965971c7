// What strengthens the defenders of a node: its own buff, and those that reach it over the map's ways.

#include <algorithm>
#include <map>

#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"

namespace Quib {

Battle::CustomFloat WarNodeStateInfo::GetNodeSkillPowerBonus(const AllianceBuffCache& buffs, bool isExhausted) const {
  const auto pool = HasDefenseBuff() ? buffs.GetDefenseBuffById(Config->DefenseBuffId) : nullptr;
  return pool ? pool->GetCurrentBuff().BuffMapSkill.GetSkillPowerBonus(isExhausted) : Battle::CustomFloat::Zero;
}

// One question about a node. Many ways lead over the same nodes, so each is worked out once.
class NodeBuffs {
 public:
  explicit NodeBuffs(std::shared_ptr<const AllianceBuffCache> buffs) : _buffs(std::move(buffs)) {}

  const WarNodeBuffSet& Of(const WarNodeStateInfo& node, bool isBroken) {
    const auto [known, isNew] = _known.try_emplace({&node, isBroken});
    WarNodeBuffSet& set = known->second;
    if (!isNew) return set;
    const bool isExhausted = isBroken || node.IsBeaten();
    set.GeneratedBuff = {
        .BuffOwner = const_cast<WarNodeStateInfo&>(node),
        .BuffId = node.HasDefenseBuff() ? node.Config->DefenseBuffId : "",
        .AllianceId = node.AllianceId,
        .TotalPowerBonus = _buffs ? node.GetNodeSkillPowerBonus(*_buffs, isExhausted) : Battle::CustomFloat::Zero,
        .IsExhausted = isExhausted};
    for (const auto& parent : node.Parents) {
      const bool isBeaten = parent->IsBeaten();
      const WarNodeBuffSet& above = Of(*parent, isBroken || isBeaten);
      Receive(set.ReceivedBuffs, above.GeneratedBuff, isBeaten);
      for (const BuffBonusInfo& buff : above.ReceivedBuffs) Receive(set.ReceivedBuffs, buff, isBeaten);
    }
    return set;
  }

 private:
  // The same buff over several ways is one: what is alike adds up, and one that works takes the place of an exhausted one.
  static void Receive(std::vector<BuffBonusInfo>& received, const BuffBonusInfo& buff, bool isParentBeaten) {
    if (buff.BuffId.empty()) return;
    const auto same = std::ranges::find(received, buff.BuffId, &BuffBonusInfo::BuffId);
    if (same == received.end()) {
      received.push_back(buff);
    } else if (!buff.IsExhausted && same->IsExhausted && !isParentBeaten) {
      *same = buff;
    } else if (buff.IsExhausted == same->IsExhausted && same->IsExhausted == isParentBeaten) {
      same->TotalPowerBonus += buff.TotalPowerBonus;
    }
  }

  std::shared_ptr<const AllianceBuffCache> _buffs;  // none before the war is set up
  std::map<std::pair<const WarNodeStateInfo*, bool>, WarNodeBuffSet> _known;
};

WarNodeBuffSet WarNodeStateInfo::GetBuffSet(bool connectionToTargetNodeIsBroken) const {
  return NodeBuffs(_map->BuffCache).Of(*this, connectionToTargetNodeIsBroken);
}

}  // namespace Quib
