/*
 * Chooses the popup's content from the account state each time it is shown: a connected account
 * closes it at once, the two alpha states set status and title.
 */
#include "source/Features/Start/Unused/ImportAccountPopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Screens/UILayerConstants.h"

namespace Quib {

DESCRIBE(ImportAccountPopupViewModel, ViewModel, ImportScreenStatus, PopupTitle, ClosePopup);

// ---- An account from an earlier test version

void ImportAccountPopupViewModel::OnShow() {
  ViewModel::OnShow();
  SetupPopup(AccountSystem::Instance().State());
}

void ImportAccountPopupViewModel::SetupPopup(EAccountState accountState) {
  if (accountState == EAccountState::Connected) return ClosePopup();
  const bool isImporting = accountState == EAccountState::AlphaAccountMigration;
  // Any other state leaves the bindings as they were. Past this line only two states remain, so
  // isImporting alone decides between both titles.
  if (!isImporting && accountState != EAccountState::AlphaExternalLogin) return;
  ImportScreenStatus = isImporting;
  PopupTitle = isImporting ? "alpha_tech_account_import_ongoing_popup_title" : "alpha_tech_first_open_popup_title";
}

void ImportAccountPopupViewModel::ClosePopup() {
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::IMPORTING_ACCOUNT_POPUP_LAYER);
}

}  // namespace Quib
