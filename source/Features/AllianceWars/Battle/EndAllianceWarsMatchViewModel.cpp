#include "source/Features/AllianceWars/Battle/EndAllianceWarsMatchViewModel.h"

#include "source/Common/Animation/ProgressBarUtils.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeStageInfo.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EndAllianceWarsMatchViewModel, InitializableViewModel, NodeIconIndex, NodeName, AllianceFlag, TotalHealth,
         HealthFill, IsVictory, IsDestroyed, ResponseReceived, BonusBombsText, OnContinueButtonPressed,
         OnHealthBarAnimationIn, OnStructureDestroyedAnimationIn);

void EndAllianceWarsMatchViewModel::Initialize() { _endMatchFacade = The<EndMatchFacade>(); }

void EndAllianceWarsMatchViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (_endMatchFacade->IsOnEndMatch) return;
  _endMatchFacade->StartEndMatch();
  const auto outcome = The<EndMatchSystem>();
  IsVictory = outcome->IsVictory;
  ShowNode();
  outcome->CallAfterResponse(Engine::Bind<&EndAllianceWarsMatchViewModel::OnEndMatchRequestSuccess>(this));
}

// If the invasion has ended during the battle, the node's map is gone. The node's configuration is still there, because
// all maps of a war have the same nodes.
void EndAllianceWarsMatchViewModel::ShowNode() {
  const auto wars = The<AllianceWarsFacade>();
  const AllianceWarsNodeStageInfo& attack = *wars->GetNodeAttackInfo();
  const auto map = wars->GetWarMapConfig();
  _config = map && !attack.NodeId.empty() ? map->GetNodeConfig(attack.NodeId) : nullptr;
  if (!_config) return;
  _previousDefeats = wars->GetPreviousNumberOfDefeats();
  NodeName = _config->Title;
  NodeIconIndex = int32_t(_config->NodeType);
  if (const auto war = wars->GetWarGroupStateInfo()) AllianceFlag = war->GetAllianceFlag(attack.AllianceId);
  TotalHealth = _config->PartsOfBar();
  HealthFill = HealthAfter(_previousDefeats);
  // Based on the defeats before the battle, because the node's current number may already include this one.
  IsDestroyed = IsVictory && _previousDefeats + 1 >= _config->TotalDefeatsPerNode();
  if (IsVictory) BonusBombsText = StringUtils::TryFormat(BOMB_FORMATTER, 1);
}

float EndAllianceWarsMatchViewModel::HealthAfter(int32_t defeats) const {
  return 1 - float(defeats) / float(std::max(_config->TotalDefeatsPerNode(), 1));
}

void EndAllianceWarsMatchViewModel::OnEndMatchRequestSuccess() {
  if (IsActiveAndEnabled()) ResponseReceived = true;
}

void EndAllianceWarsMatchViewModel::HandleDestruction() {
  if (_endMatchFacade) _endMatchFacade->ResetIsOnEndMatch();
  InitializableViewModel::HandleDestruction();
}

void EndAllianceWarsMatchViewModel::OnContinueButtonPressed() {
  const auto wars = The<AllianceWarsFacade>();
  wars->IsBattleWinner = IsVictory;
  wars->LeaveBattleToAllianceWars();
}

// ---- Called by the animations

void EndAllianceWarsMatchViewModel::OnHealthBarAnimationIn() {
  if (!_config) return;
  StartRoutine(ProgressBarUtils::DoAnimatedProgress(HealthFill, HealthAfter(_previousDefeats),
                                                    HealthAfter(_previousDefeats + (IsVictory ? 1 : 0))));
}

void EndAllianceWarsMatchViewModel::OnStructureDestroyedAnimationIn() {
  if (!_config || _config->BonusBombsOnDestroy == 0) return;  // the text for the victory stays
  BonusBombsText = StringUtils::TryFormat(BOMB_FORMATTER, _config->BonusBombsOnDestroy);
}

}  // namespace Quib
