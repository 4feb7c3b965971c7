// What strengthens the defenders of a node: its own buff, and those that reach it over the map's ways.

#include <algorithm>
#include <unordered_map>

#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"

namespace Quib {

namespace {

// One question about a node. Many ways lead over the same nodes, so each is worked out once.
class NodeBuffs {
 public:
  explicit NodeBuffs(const AllianceBuffCache* buffs) : _buffs(buffs) {}

  WarNodeBuffSet Of(const WarNodeStateInfo& node, bool isBroken) {
    const Known& known = Find(node, isBroken);
    WarNodeBuffSet set{.GeneratedBuff = Describe(known.Generated)};
    for (const Bonus& bonus : known.Received) set.ReceivedBuffs.push_back(Describe(bonus));
    return set;
  }

 private:
  struct Bonus {
    const WarNodeStateInfo* Owner;
    Battle::CustomFloat Power;
    int32_t Buff;  // its place among those met so far; -1: none
    bool IsExhausted;
  };
  struct Known {
    Bonus Generated{};
    std::vector<Bonus> Received;
  };

  const Known& Find(const WarNodeStateInfo& node, bool isBroken) {
    const auto [place, isNew] = _known[isBroken].try_emplace(&node);
    auto& entry = *place;  // stays where it is, while more nodes come to be known
    Known& known = entry.second;
    if (!isNew) return known;
    const bool isExhausted = isBroken || node.IsBeaten();
    known.Generated = {.Owner = &node,
                       .Power = _buffs ? node.GetNodeSkillPowerBonus(*_buffs, isExhausted) : Battle::CustomFloat::Zero,
                       .Buff = NumberOf(node),
                       .IsExhausted = isExhausted};
    // Neighbours mostly lie below the same nodes, and then the same reaches them.
    const auto* neighbour = _latest[isBroken];
    if (neighbour && neighbour->first->Parents == node.Parents) {
      known.Received = neighbour->second.Received;
    } else {
      for (const auto& parent : node.Parents) ReceiveFrom(*parent, isBroken, known.Received);
    }
    _latest[isBroken] = &entry;
    return known;
  }

  void ReceiveFrom(const WarNodeStateInfo& parent, bool isBroken, std::vector<Bonus>& received) {
    const bool isBeaten = parent.IsBeaten();
    const Known& above = Find(parent, isBroken || isBeaten);
    received.reserve(_buffIds.size());
    if (above.Generated.Buff >= 0) Receive(received, above.Generated, isBeaten);
    for (const Bonus& bonus : above.Received) Receive(received, bonus, isBeaten);
  }

  // The same buff over several ways is one: what is alike adds up, and one that works takes the place of an exhausted one.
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
    const auto known = std::ranges::find(_buffIds, id);
    const auto number = int32_t(known - _buffIds.begin());
    if (known == _buffIds.end()) _buffIds.push_back(id);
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
  using Knowledge = std::unordered_map<const WarNodeStateInfo*, Known>;
  Knowledge _known[2];  // over whole ways, and over broken ones
  const Knowledge::value_type* _latest[2] = {};
};

}  // namespace

WarNodeBuffSet WarNodeStateInfo::GetBuffSet(bool connectionToTargetNodeIsBroken) const {
  return NodeBuffs(_map->BuffCache.get()).Of(*this, connectionToTargetNodeIsBroken);
}

Battle::CustomFloat WarNodeStateInfo::GetNodeSkillPowerBonus(const AllianceBuffCache& buffs, bool isExhausted) const {
  const auto pool = HasDefenseBuff() ? buffs.GetDefenseBuffById(Config->DefenseBuffId) : nullptr;
  return pool ? pool->GetCurrentBuff().BuffMapSkill.GetSkillPowerBonus(isExhausted) : Battle::CustomFloat::Zero;
}

}  // namespace Quib
