#include "source/Features/Crates/Popups/BankManagerPopupViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Features/Crates/Popups/CrateFigure.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Raids/RaidBadges.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/IBattleLog.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BankManagerPopupViewModel, CratePopupBaseViewModel, HasDeliveryCrate, CrateSlotAvailable,
         InstantOpenButtonInteract, TextNotificationBattleLog, OnOpenButtonClick);

void BankManagerPopupViewModel::OnShow() {
  CratePopupBaseViewModel::OnShow();
  const auto leaderboards = The<LeaderboardFacade>();
  leaderboards->CheckEndOfSeason(leaderboards->GetLeaderboardId(PlayerFeatureType::Leaderboards));
  The<CrateFacade>()->ResetCrateContext();
  SetFields(false);
  The<IBattleLog>()->UpdateDefenseLogs(Engine::Bind<&BankManagerPopupViewModel::ShowLogBadge>(this));
}

// ---- The delivered crate

void BankManagerPopupViewModel::SetFields(bool justReceived) {
  ShowCurrentCrate(The<DeliverySystemFacade>()->FirstCrate());
  const auto tutorial = The<TutorialFacade>();  // none: the tutorial is completed
  HasDeliveryCrate = _currentCrate && _currentCrate->State() == ECrateState::Unassigned;
  CrateSlotAvailable = _currentCrate && tutorial && !tutorial->IsTutorialCompleted() && tutorial->DeliveryEnabled;
  InstantOpenButtonInteract = true;
  _crate->Show(WaitingCrate(), justReceived);
  GenerateBanksList();
  ShowLogBadge();
  if (_currentCrate) ShowBanks();
}

void BankManagerPopupViewModel::HandleFrame() {
  CratePopupBaseViewModel::HandleFrame();
  if (!IsShown() || _currentCrate || !IsIdle()) return;
  if (The<DeliverySystemFacade>()->HasCrateAvailable()) return SetFields(true);
  ShowNextDelivery();
}

void BankManagerPopupViewModel::ShowNextDelivery() {
  const int32_t seconds = The<DeliverySystemFacade>()->NextDeliveryTimeInSeconds();
  const auto texts = The<LocalizationService>();
  const std::string text =
      seconds < 1 ? Localized("ui_bank_manager_refreshing_message") : TimeFormat::FormatTime(seconds, *texts);
  if (TextTopTimer != text) TextTopTimer = text;
}

void BankManagerPopupViewModel::HandleLeaving(const UICrateAssignedMessage&) { InstantOpenButtonInteract = false; }

// Frees the delivery slot of a crate that was opened here.
void BankManagerPopupViewModel::Close() {
  const auto opened = CrateOpening && _isOwnCrateOpening ? _currentCrate : nullptr;
  CratePopupBaseViewModel::Close();
  Morvent::MessageRouter::RaiseMessage(BankManagerCloseButtonMessage());
  if (opened) The<DeliverySystemFacade>()->RemoveCrate(*opened->PlayerItemCrate);
  SetFields(false);
}
void BankManagerPopupViewModel::HandleRefusal() {
  EndOpening();
  SetFields(false);
}

// ---- The log of attacks

void BankManagerPopupViewModel::ShowLogBadge() {
  const auto node = NotificationBadgeManager::Instance().GetNode<DefenseLogNotificationBadgeNode>();
  if (!node) return;
  node->UpdateStructure();
  TextNotificationBattleLog =
      InGameNotificationUtils::FormatSingle(NotificationBadgeManager::GetNotificationValue(*node));
}

}  // namespace Quib
