#pragma once

#include <memory>

#include "source/Features/BattleModes/TotemInfo.h"

namespace Quib {

// A buff's icon and colours.
struct BuffPaletteLoadData {
  std::string AssetId;
  bool IsExhausted = false;
  bool operator==(const BuffPaletteLoadData&) const = default;
};

// A buff that acts in the battle for a node.
struct TotemBuffData {
  std::string SkillId, BuffUpgradeLevel;  // BuffUpgradeLevel is a text to show
  BuffPaletteLoadData BuffPalletLoadData;
  bool IsInactiveSkill = false;
};

// The totem of a node's battle: all buffs that act in it.
class AllianceWarsTotemInfo : public TotemInfo {
 public:
  using Buffs = std::vector<std::shared_ptr<TotemBuffData>>;
  static constexpr const char* TOTEM_ASSET_PATH = "Assets/Battle/Totems/war.template";

  Buffs AttackBuffsData, DefenseBuffsData;
  std::shared_ptr<TotemBuffData> NodeDefenseBuffData;  // shown separately; GetTotemInfo leaves it null

  AllianceWarsTotemInfo() : TotemInfo("", TOTEM_ASSET_PATH) {}
};

}  // namespace Quib
