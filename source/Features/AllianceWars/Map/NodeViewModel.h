#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"

namespace Quib {

class WarNodeStateInfo;
enum class ENodeState : int32_t;

// The sign over a node of the war's map: its defender, their power, and how much the node can still take.
class NodeViewModel : public ViewModel {
 public:
  PropertyBinding<float> TotalHealth, HealthFill;  // TotalHealth: the parts of the bar, in 255ths
  PropertyBinding<bool> IsOwn;                     // the player's alliance holds it
  PropertyBinding<bool> ShowHealthBar, HasBuff, MoveBuffUp;
  PropertyBinding<bool> AnimateAvailableIn, AnimateAssigningIn, AnimateAssignedIn, AnimateUnderAttackIn,
      AnimateAvailableToAttackIn, AnimateMaxDefeatsReachedIn, AnimateDefeatedIn, AnimateOtherAssignedIn,
      AnimateOtherAvailableToAttackIn;
  PropertyBinding<std::string> BuffLevel;
  PropertyBinding<BuffPaletteLoadData> BuffPalette;
  PropertyBinding<std::string> TopLabel, BottomLabel, CurrentPlayerWins;
  PropertyBinding<bool> ShowTopLabel, ShowBottomLabel, ShowCurrentPlayerWins;
  PropertyBinding<Engine::Color> TextColor;
  PropertyBinding<bool> ShowCheckMark, ShowAvailableIcon, ShowBusyIcon, ShowUnderAttackIcon, ShowLockedIcon,
      ShowAssignedIcon, ShowNotificationBadge;

  // Updates the whole sign. Animates the health down from that of `previousDefeats`; -1: no animation.
  void Show(const WarNodeStateInfo& nodeState, ENodeState state, int32_t previousDefeats = -1);
  static bool HasStructure(ENodeState state);  // whether the node's structure stands
  void HandleDisable() override;

 private:
  void ShowBuff(const WarNodeStateInfo& nodeState);
  void ShowHealth(const WarNodeStateInfo& nodeState, ENodeState state, int32_t previousDefeats);
  void UpdateMultiplePlayerWins(const WarNodeStateInfo& nodeState, ENodeState state);

  float _health = -1;  // the value that the bar has or moves to; -1: none yet
  DESCRIBED(NodeViewModel)
};

}  // namespace Quib
