#include "source/Features/Alliance/Search/AllianceHeaderViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/Search/AllianceErrorPopupViewModel.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(AllianceHeaderBaseViewModel, ViewModel);
DESCRIBE(AllianceHeaderViewModel, AllianceHeaderBaseViewModel, ShowRefreshButton, OnSelectedRecommended,
         OnSelectedSearch, OnSelectedCreate, OnSelectedGlobalChat, RefreshRecommendedAlliancesClick);

using Morvent::UIManager;

void AllianceHeaderBaseViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&AllianceHeaderBaseViewModel::HandleError>(this);
}
void AllianceHeaderBaseViewModel::HandleError(const AllianceErrorNotificationMessage& error) {
  AllianceErrorPopupViewModel::ShowErrorPopup(error);
}

void AllianceHeaderViewModel::OnShow() {
  AllianceHeaderBaseViewModel::OnShow();
  ShowRefreshButton = UIManagerUtils::IsAtUIState(UIStateConstants::ALLIANCE_RECOMMENDED);
}

void AllianceHeaderViewModel::OnSelectedRecommended() {
  ShowRefreshButton = true;
  UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_RECOMMENDED);
}
void AllianceHeaderViewModel::OnSelectedSearch() {
  ShowRefreshButton = false;
  UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_SEARCH);
}
void AllianceHeaderViewModel::OnSelectedCreate() {
  ShowRefreshButton = false;
  UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_CREATE);
}

void AllianceHeaderViewModel::RefreshRecommendedAlliancesClick() {
  Morvent::MessageRouter::RaiseMessage(GetRecommendendAlliancesMessage());
}

}  // namespace Quib
