#include "source/Features/Crates/Banks/CratePopupItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CratePopupItemViewModel, BankViewModel);

using Morvent::UIManager;

// ---- In a popup with a crate

void CratePopupItemViewModel::Initialize() {
  BankViewModel::Initialize();
  ListenWhileShown<&CratePopupItemViewModel::HandleLeaving>(this);
}

void CratePopupItemViewModel::SetData(const Engine::Any& data) {
  _popupData = data.TryShare<BankCardData>();
  BankViewModel::SetData(_popupData ? Engine::Any(_popupData->BankData) : data);
}

void CratePopupItemViewModel::OnShow() {
  BankViewModel::OnShow();
  AssignButtonActive = _popupData && _popupData->CrateItem;
  if (_popupData && !_popupData->PlayerHasCrateDefendersRequired) AssignButtonInteract = false;
}

void CratePopupItemViewModel::HandleLeaving(const UICrateAssignedMessage&) {
  AssignButtonInteract = RevengeButtonInteract = InstantOpenButtonInteract = OpenButtonInteract = false;
}

bool CratePopupItemViewModel::OpenHere(bool instantOpen) try {
  const auto crate = _crateDataInfo;
  return Open(instantOpen) && _popupData && _popupData->OpenCrate(crate->GameItem);
} catch (const Engine::MissingError& error) {
  UIManager::Instance().ChangeState(UIStateConstants::HOME);
  QuibDebug::LogError(error.Text());
  return false;
}

void CratePopupItemViewModel::AssignCrate() {
  const auto crate = _popupData ? _popupData->CrateItem : nullptr;
  if (crate) {
    if (!_popupData->CallCrate()) return;
    ShowKind(crate);
    BankSlotFree = false;
  }
  BankViewModel::AssignCrate();
}

}  // namespace Quib
