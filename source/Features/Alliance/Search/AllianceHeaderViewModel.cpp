#include "source/Features/Alliance/Search/AllianceHeaderViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(AllianceHeaderBaseViewModel, ViewModel);
DESCRIBE(AllianceHeaderViewModel, AllianceHeaderBaseViewModel, ShowRefreshButton, SearchActive, CreateActive,
         OnSelectedRecommended, OnSelectedSearch, OnSelectedCreate, OnSelectedGlobalChat,
         RefreshRecommendedAlliancesClick);

using Morvent::UIManager;

void AllianceHeaderBaseViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&AllianceHeaderBaseViewModel::HandleError>(this);
}
void AllianceHeaderBaseViewModel::HandleError(const AllianceErrorNotificationMessage& error) {
  ShowAllianceError(error);
}

void AllianceHeaderViewModel::HandleCreation() {
  AllianceHeaderBaseViewModel::HandleCreation();
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind(this, [this](const auto&...) { MarkOpenTab(); }));
}
void AllianceHeaderViewModel::OnShow() {
  AllianceHeaderBaseViewModel::OnShow();
  MarkOpenTab();
}
void AllianceHeaderViewModel::MarkOpenTab() {
  ShowRefreshButton = UIManagerUtils::IsAtUIState(UIStateConstants::ALLIANCE_RECOMMENDED);
  SearchActive = UIManagerUtils::IsAtUIState(UIStateConstants::ALLIANCE_SEARCH);
  CreateActive = UIManagerUtils::IsAtUIState(UIStateConstants::ALLIANCE_CREATE);
}

void AllianceHeaderViewModel::OnSelectedRecommended() {
  UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_RECOMMENDED);
}
void AllianceHeaderViewModel::OnSelectedSearch() {
  UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_SEARCH);
}
void AllianceHeaderViewModel::OnSelectedCreate() {
  UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_CREATE);
}

void AllianceHeaderViewModel::RefreshRecommendedAlliancesClick() {
  Morvent::MessageRouter::RaiseMessage(GetRecommendendAlliancesMessage());
}

}  // namespace Quib
