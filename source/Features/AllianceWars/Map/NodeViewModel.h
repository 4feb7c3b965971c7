#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"

namespace Quib {

class WarNodeStateInfo;
enum class ENodeState : int32_t;

// The sign over a node of the war's map: who defends it, how strong he is and how much it can still take.
class NodeViewModel : public ViewModel {
 public:
  PropertyBinding<float> TotalHealth, HealthFill;  // defeats until it falls, in 255ths; how much of them is left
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

  // All of it. Of the defeats since `previousDefeats` its health sinks before the player's eyes; -1: at once.
  void Show(const WarNodeStateInfo& nodeState, ENodeState state, int32_t previousDefeats = -1);
  static bool HasStructure(ENodeState state);  // the node itself stands
  void HandleDisable() override;

 private:
  void ShowBuff(const WarNodeStateInfo& nodeState);
  void ShowHealth(const WarNodeStateInfo& nodeState, ENodeState state, int32_t previousDefeats);
  void UpdateMultiplePlayerWins(const WarNodeStateInfo& nodeState, ENodeState state);

  float _health = -1;  // to which the bar goes, or where it stands
  DESCRIBED(NodeViewModel)
};

}  // namespace Quib
