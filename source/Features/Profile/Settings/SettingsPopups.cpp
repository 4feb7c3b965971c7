#include "source/Features/Profile/Settings/SettingsPopups.h"

#include "framework/UI/UIManager.h"
#include "sdk/core/Consent.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "source/Features/Legal/ExternalUrlFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(DataSharingConsentViewModel, ViewModel, ConsentGranted, OnOptInButtonClicked, OnOptOutButtonClicked,
         OnCloseButtonPressed);
DESCRIBE(DeleteAccountPopupViewModel, InitializableViewModel, OnConfirmDeleteAccountButtonClick, OnCancelButtonClick,
         ClosePopup);

using Morvent::UIManager;

static auto Provider() {
  return Kestrix::KestrixServiceFactory::GetServiceIfExists<Kestrix::IDataSharingConsentProvider>();
}

void DataSharingConsentViewModel::OnShow() {
  ViewModel::OnShow();
  const auto provider = Provider();
  if (!provider) return;
  provider->TryTriggerRefresh();
  ConsentGranted = provider->IsConsentGranted();
}

void DataSharingConsentViewModel::SetConsent(bool isGranted) {
  ConsentGranted = isGranted;
  if (const auto provider = Provider()) provider->SetConsentGranted(isGranted);
}

void DataSharingConsentViewModel::OnCloseButtonPressed() {
  UIManager::Instance().ChangeState(UIStateConstants::HOME);
  UIManager::Instance().ChangeState(UIStateConstants::GAME_SETTINGS);
}

void DeleteAccountPopupViewModel::OnConfirmDeleteAccountButtonClick() {
  The<ExternalUrlFacade>()->OpenDeleteAccountForm();
  ClosePopup();
}
void DeleteAccountPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

}  // namespace Quib
