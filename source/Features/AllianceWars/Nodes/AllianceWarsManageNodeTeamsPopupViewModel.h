#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Nodes/TrackedNode.h"

namespace Quib {

// The player's teams on a node, to be reordered, changed or deleted. Only the node's own popup saves the changes.
class AllianceWarsManageNodeTeamsPopupViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> StructureIconIndex;  // an ENodeType
  PropertyBinding<BuffPaletteLoadData> BuffAssetPath;
  PropertyBinding<RecyclerContext> TeamsList;
  PropertyBinding<std::string> DefenderName;
  PropertyBinding<int32_t> DefenderLevel;
  PropertyBinding<float> HealthFill, DividersChannel;
  PropertyBinding<bool> CanEdit, ShowPlayerName, HasBuff;

  void SetData(const Engine::Any& data) override;  // a node; anything else: the previous one
  void OnShow() override;
  void OnHide() override;

  void OnPlayerNameClick();
  void OnCloseButton();
  void OnDoneButtonClicked() { OnCloseButton(); }

 private:
  void Update();
  void ShowNode();
  void ShowTeams();
  void BeginReordering();
  void OnReorderTeamsCallback(const std::shared_ptr<Team>& team, bool moveUp);
  void OnDeleteTeamCallback(int32_t priority);
  void RemoveAll();
  void Close();

  TrackedNode _node{Engine::Bind<&AllianceWarsManageNodeTeamsPopupViewModel::Update>(this)};
  DESCRIBED(AllianceWarsManageNodeTeamsPopupViewModel)
};

}  // namespace Quib
