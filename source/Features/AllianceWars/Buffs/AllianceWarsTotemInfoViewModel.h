#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"

namespace Quib {

// The buffs that act in the battle for a node.
class AllianceWarsTotemInfoViewModel : public ViewModelOf<AllianceWarsTotemInfo> {
 public:
  PropertyBinding<AllianceWarsTotemInfo::Buffs> DefenseBuffItems, AttackBuffItems;
  PropertyBinding<bool> HasAffectedBuff;  // there are defence buffs

  // ---- The buff that the totem itself gives
  PropertyBinding<bool> HasDefenseBuff;
  PropertyBinding<std::string> DefenseBuffTitle, DefenseBuffDescription, DefenseBuffUpgradeLevel;
  PropertyBinding<BuffPaletteLoadData> DefenseBuffPaletteLoadData;

  void OnShow() override;
  void OnHide() override;
  void Close();
  DESCRIBED(AllianceWarsTotemInfoViewModel)
};

// One buff of the totem.
class AllianceWarsTotemBuffItemViewModel : public ViewModelOf<TotemBuffData> {
 public:
  PropertyBinding<std::string> BuffTitle, BuffDescription, BuffUpgradeLevel;
  PropertyBinding<Quib::BuffPaletteLoadData> BuffPaletteLoadData;

  void OnShow() override;
  DESCRIBED(AllianceWarsTotemBuffItemViewModel)
};

}  // namespace Quib
