#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Nodes/TrackedNode.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Engine {
struct ClipPlayer;
}

namespace Quib {

class GIGameEnergy;
struct AllianceWarsGenericPopupData;
struct NodeCard;

// A node of the war's map with its defender and teams. On the player's own map teams are placed and saved, and officers
// lock the node; an enemy's node can be attacked.
class AllianceWarsNodePopupViewModel : public ViewModel {
 public:
  // ---- The node
  PropertyBinding<int32_t> StructureIconIndex;  // an ENodeType
  PropertyBinding<std::string> NodeName;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;
  PropertyBinding<bool> IsAllyTeam, IsPreparationPhase, HasBuff;
  PropertyBinding<BuffPaletteLoadData> BuffAssetPath,
      GeneratedBuffAssetPath;  // GeneratedBuffAssetPath fades once the node is beaten
  PropertyBinding<float> HpBarFillPercent, DividersChannel;
  PropertyBinding<std::string> CharacterStatusText, BombsAreaTitle, BonusBombsText, YourBombsText;
  PropertyBinding<bool> HasCharacterRestriction;
  PropertyBinding<std::string> CharacterRestrictions;

  // ---- Its defenders
  PropertyBinding<bool> ShowDefenderName;
  PropertyBinding<std::string> DefenderName;
  PropertyBinding<int32_t> DefenderLevel;
  PropertyBinding<bool> CanAssign, HasDefenders;
  PropertyBinding<RecyclerContext> Teams;  // the last element may be an empty place for another team

  // ---- What can be done
  PropertyBinding<bool> ShowBottomArea, ShowEditButton, ShowAttackButton;
  PropertyBinding<std::string> RightButtonText, UnlockButtonText;
  PropertyBinding<bool> ShowOfficerSection, ShowOfficerSectionText, ShowFeedbackSection;
  PropertyBinding<std::string> OfficerSectionText, FeedbackText;
  PropertyBinding<std::string> AttackCost;
  PropertyBinding<std::shared_ptr<GIGameEnergy>> AttackEnergy;
  PropertyBinding<Engine::Color> AttackCostColor;

  void SetData(const Engine::Any& data) override;  // a node; anything else: the previous one
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override;
  void OnTransition() override;  // the context is another node
  void OnHide() override;

  void OnPlayerNameClick();
  void AssignDefenders();  // the right button: saves the player's changes, and closes
  void RemoveDefenders();
  void ToggleLockNode();
  void Attack();
  void OnEditButtonClick();
  void OnBuffInfoButtonClick();
  void Close();

 private:
  bool IsOwn() const;
  bool IsPlayers() const;  // whether the player defends the node
  void Update();
  void ShowNode();
  void ShowDefender();
  void ShowCard(const NodeCard& card);
  void ShowHealth();
  void ShowTeams();
  void ShowVictory();
  Engine::Routine PlayVictory();

  void Reopen();
  void ConfirmRemoval();
  void ConfirmLock(bool isLocked);

  TrackedNode _node{Engine::Bind<&AllianceWarsNodePopupViewModel::Update>(this)};
  ServerAlarm _release{Engine::Bind<&AllianceWarsNodePopupViewModel::Update>(this)};  // another member's hold has ended
  Engine::RoutineHandle _healing;
  Engine::Ref<ViewModel> ParentBuffsViewModel;  // the buffs that the node receives; may be missing
  Engine::Ref<Engine::ClipPlayer> AnimationComponent;
  Engine::Color CostColorRequirementMet{1, 1, 1, 1}, CostColorRequirementNotMet{1, 0, 0, 1};
  DESCRIBED(AllianceWarsNodePopupViewModel)
};

}  // namespace Quib
