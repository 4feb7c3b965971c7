#include "source/Features/Profile/Card/EditPlayerNameViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/profile_settings.h"
#include "source/Common/Bindings/InputFieldBinding.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EditPlayerNameViewModel, ViewModel, Loading, ConfirmVisible, ConfirmEnabled, EditEnabled, IsFree,
         LimitExceeded, HasTimer, Name, TimeToReset, CostAmount, PlayerNameChanged, OnConfirmButtonPressed, ClosePopup);

// ---- Lifecycle

void EditPlayerNameViewModel::OnShow() {
  ViewModel::OnShow();
  if (!std::exchange(_isInitialized, true)) Name = AccountSystem::Instance().Name();
  Refresh();
}

void EditPlayerNameViewModel::OnHide() {
  ViewModel::OnHide();
  _reset.Clear();
}

// ---- The price of a new name

void EditPlayerNameViewModel::Refresh() {
  ConfirmEnabled = false;
  Loading = true;
  The<PlayerProfileFacade>()->GetNameEditConfig(Engine::Bind<&EditPlayerNameViewModel::UpdatePopupInfo>(this),
                                                Engine::Bind<&EditPlayerNameViewModel::OnGetConfigError>(this));
}

void EditPlayerNameViewModel::UpdatePopupInfo(const PlayerNameConfig& config) {
  const bool mayChange = config.CurrentNameChanges < config.AllowedNameChanges;
  LimitExceeded = !mayChange;
  ConfirmVisible = EditEnabled = mayChange;
  Loading = false;
  UpdateConfirmButton();
  HasTimer = !mayChange && config.ResetPeriod != 0;
  if (HasTimer && IsShown()) _reset.Set(config.TimeToReset);
  const auto& price = config.GetCurrentChangeCost();
  if (price.empty()) ConfirmVisible = false;  // without a price names can't be changed; a free change has a price of 0
  CostAmount = price.empty() ? 0 : price[0].ItemAmount;
  IsFree = CostAmount == 0;
}

// The error is shown above the profile's card, so this popup closes.
void EditPlayerNameViewModel::OnGetConfigError() {
  ConfirmVisible = EditEnabled = Loading = false;
  ClosePopup();
}

// ---- The name

void EditPlayerNameViewModel::PlayerNameChanged(const std::string& text) {
  Name = text;
  UpdateConfirmButton();
}

// Spaces at the ends don't count as a change: phones add one after each word that they suggest.
void EditPlayerNameViewModel::UpdateConfirmButton() {
  const std::string name = InputFieldBinding::SafeTrim(Name.Value());
  const std::string currentName = InputFieldBinding::SafeTrim(AccountSystem::Instance().Name());
  const bool isNew = Engine::ToUtf16(name).size() >= 2 && name != currentName;
  ConfirmEnabled = isNew && !Loading;  // while it loads, the price isn't known
}

void EditPlayerNameViewModel::OnConfirmButtonPressed() {
  if (!ConfirmEnabled) return;
  if (The<InventoryFacade>()->Currency.Gem < CostAmount) {
    return The<StoreLinkFacade>()->LinkToStore(EStoreElement::Gem, 0);
  }
  ConfirmEnabled = false;
  const auto handleResponse = [this, lock = UIManagerUtils::Lock()](Client::TEChangeNameResult result,
                                                                    const std::string&) {
    const bool isChanged = result == Client::TEChangeNameResult::SUCCESS;
    if (isChanged) Morvent::MessageRouter::RaiseMessage(PlayerNameMessage{});
    ReturnToCard(isChanged);
  };
  The<PlayerProfileFacade>()->BuyChangePlayerName(InputFieldBinding::SafeTrim(Name.Value()),
                                                  Engine::Bind(this, handleResponse));
}

void EditPlayerNameViewModel::ReturnToCard(bool isChanged) {
  const auto& account = AccountSystem::Instance();
  Name = account.Name();
  if (!IsShown()) return;
  Morvent::UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE,
                                             isChanged ? Engine::Any(account.Owner()) : Engine::Any());
}

}  // namespace Quib
