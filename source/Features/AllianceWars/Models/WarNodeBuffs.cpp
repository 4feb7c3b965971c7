// The buffs of a node's defenders: its own, and those that it receives from nodes before it.

#include <algorithm>
#include <unordered_map>

#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"

namespace Quib {

namespace {

// Finds the buffs of a node. Many paths share the same nodes, so the results for each node are cached.
class NodeBuffs {
 public:
  explicit NodeBuffs(const AllianceBuffCache* buffs) : _buffs(buffs) {}

  WarNodeBuffSet Of(const WarNodeStateInfo& node, bool isBroken) {
    const Result& result = Find(node, isBroken);
    WarNodeBuffSet set{.GeneratedBuff = Describe(result.Generated)};
    for (const Bonus& bonus : result.Received) set.ReceivedBuffs.push_back(Describe(bonus));
    return set;
  }

 private:
  struct Bonus {
    const WarNodeStateInfo* Owner;
    Battle::CustomFloat Power;
    int32_t Buff;  // index in _buffIds; -1: none
    bool IsExhausted;
  };
  struct Result {
    Bonus Generated{};
    std::vector<Bonus> Received;
  };

  const Result& Find(const WarNodeStateInfo& node, bool isBroken) {
    const auto [place, isNew] = _results[isBroken].try_emplace(&node);
    auto& entry = *place;  // the reference stays valid while more nodes are added
    Result& result = entry.second;
    if (!isNew) return result;
    const bool isExhausted = isBroken || node.IsBeaten();
    result.Generated = {.Owner = &node,
                        .Power = _buffs ? node.GetNodeSkillPowerBonus(*_buffs, isExhausted) : Battle::CustomFloat::Zero,
                        .Buff = NumberOf(node),
                        .IsExhausted = isExhausted};
    // Neighbours mostly have the same parents and then receive the same buffs.
    const auto* neighbour = _latest[isBroken];
    if (neighbour && neighbour->first->Parents == node.Parents) {
      result.Received = neighbour->second.Received;
    } else {
      for (const auto& parent : node.Parents) ReceiveFrom(*parent, isBroken, result.Received);
    }
    _latest[isBroken] = &entry;
    return result;
  }

  void ReceiveFrom(const WarNodeStateInfo& parent, bool isBroken, std::vector<Bonus>& received) {
    const bool isBeaten = parent.IsBeaten();
    const Result& above = Find(parent, isBroken || isBeaten);
    received.reserve(_buffIds.size());
    if (above.Generated.Buff >= 0) Receive(received, above.Generated, isBeaten);
    for (const Bonus& bonus : above.Received) Receive(received, bonus, isBeaten);
  }

  // A buff that arrives over several paths is listed once. Bonuses of the same kind add up; an active one replaces an
  // exhausted one.
  static void Receive(std::vector<Bonus>& received, const Bonus& bonus, bool isParentBeaten) {
    const auto same = std::ranges::find(received, bonus.Buff, &Bonus::Buff);
    if (same == received.end()) {
      received.push_back(bonus);
    } else if (!bonus.IsExhausted && same->IsExhausted && !isParentBeaten) {
      *same = bonus;
    } else if (bonus.IsExhausted == same->IsExhausted && same->IsExhausted == isParentBeaten) {
      same->Power += bonus.Power;
    }
  }

  int32_t NumberOf(const WarNodeStateInfo& node) {
    if (!node.HasDefenseBuff()) return -1;
    const std::string& id = node.Config->DefenseBuffId;
    const auto found = std::ranges::find(_buffIds, id);
    const auto number = int32_t(found - _buffIds.begin());
    if (found == _buffIds.end()) _buffIds.push_back(id);
    return number;
  }
  BuffBonusInfo Describe(const Bonus& bonus) const {
    return {.BuffOwner = const_cast<WarNodeStateInfo&>(*bonus.Owner),
            .BuffId = bonus.Buff < 0 ? "" : std::string(_buffIds[size_t(bonus.Buff)]),
            .AllianceId = bonus.Owner->AllianceId,
            .TotalPowerBonus = bonus.Power,
            .IsExhausted = bonus.IsExhausted};
  }

  const AllianceBuffCache* const _buffs;  // null before the war is set up
  std::vector<std::string_view> _buffIds;
  using Results = std::unordered_map<const WarNodeStateInfo*, Result>;
  Results _results[2];  // for intact paths, and for paths over a beaten node
  const Results::value_type* _latest[2] = {};
};

}  // namespace

WarNodeBuffSet WarNodeStateInfo::GetBuffSet(bool connectionToTargetNodeIsBroken) const {
  return NodeBuffs(_map->BuffCache.get()).Of(*this, connectionToTargetNodeIsBroken);
}

// Unlike attackers, nodes have the first level of their buff before anybody has donated for it.
Battle::CustomFloat WarNodeStateInfo::GetNodeSkillPowerBonus(const AllianceBuffCache& buffs, bool isExhausted) const {
  const auto pool = HasDefenseBuff() ? buffs.GetDefenseBuffById(Config->DefenseBuffId) : nullptr;
  return pool ? pool->GetCurrentBuff().BuffMapSkill.GetSkillPowerBonus(isExhausted) : Battle::CustomFloat::Zero;
}

}  // namespace Quib
