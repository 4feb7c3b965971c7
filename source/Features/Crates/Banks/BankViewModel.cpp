#include "source/Features/Crates/Banks/BankViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateInfoPopupContexts.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Features/Crates/CrateOffer.h"
#include "source/Features/Crates/IRevengeService.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/PvpBattleModeFacade.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIBank.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Dialogs/GemConfirmation.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BankViewModel, InitializableViewModel, TextBankName, GameItemName, BankAvailability, RegionName,
         RegionNameAndLevel, RequiredPlayerLevel, BankStatus, BankSlotFree, BankUnderAtack, BankHasDefenders,
         BankCrateStoled, DefenderList, TextTotalDefense, CrateIcon, CrateTier, TextTimer, TextTotalTime, IsTimerActive,
         TextGems, RevengeOpponentName, RevengeOpponentTitle, RevengeOpponentLevel, RevengeOpponentTrophies, HasTitle,
         IsLoadingData, IsOpponentInfoCached, Offer, OpemButtonAvailable, OpenButtonInteract, InstantOpenButtonInteract,
         AssignButtonActive, AssignButtonInteract, AttackButtonInteract, RevengeButtonInteract, OnInfoButtonClick,
         OpenCrateCommand, OpenInstantCrateCommand, Revenge, Attack, AssignCrate, OnPlayerNamePressed, SpinNow,
         _ignoreSameDefendersCheck);

static constexpr const char *_available = "crate_available_description",
                            *_regionAndLevel = "bank_region_unlock_name_and_level", *_targetBank = "BANK_FOREST";

void BankViewModel::Initialize() {
  ListenWhileShown<&BankViewModel::HandleAssigned, &BankViewModel::HandleContest, &BankViewModel::HandleItems>(this);
}

void BankViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _bank = data.TryShare<BankDataInfo>();
  _matchmakingEntry = data.TryShare<MatchmakingEntry>();
}

void BankViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ClearBindings();
  _isThiefUnknown = false;
  if (_bank && _bank->PlayerItemId().empty()) return ShowLocked();
  const auto selected = The<BankFacade>()->GetSelectedBank();
  if (!The<InventoryFacade>()->IsPlayerFeatureAvailable(PlayerFeatureType::Bank)) {
    TextBankName = selected ? selected->Name() : "";
    BankStatus = int32_t(BankSlotStatus::Locked);
    return;
  }
  BankStatus = int32_t(BankSlotStatus::None);
  if (!_bank && !_matchmakingEntry) _bank = selected;
  UpdateData();
}

void BankViewModel::OnHide() {
  _opponent.Forget();
  _bank = nullptr;
  _matchmakingEntry = nullptr;
  _crateDataInfo = nullptr;
  _shownSeconds = 0;
  CrateIcon = {};
  InitializableViewModel::OnHide();
}

void BankViewModel::UpdateData() {
  if (_bank) return ShowBank();
  if (_matchmakingEntry) ShowTarget();
}

// ---- Banks that the player may raid, or doesn't have yet

// Returns the bank's region, or its name if the catalogue has no region for it.
static std::string RegionOf(const BankDataInfo& bank) {
  const auto regions = The<RegionFacade>();
  for (const std::string& id : bank.GameItem->RelatedRegions()) {
    if (const auto region = regions->GetRegion(id)) return regions->GetLocalizedRegionName(region->Name());
  }
  return bank.Name();
}

void BankViewModel::ShowLocked() {
  TextBankName = _bank->Name();
  BankStatus = int32_t(BankSlotStatus::Locked);
  RequiredPlayerLevel = _bank->RequiredPlayerLevel();
  BankAvailability = _available;
  RegionName = RegionOf(*_bank);
  RegionNameAndLevel = Localized(_regionAndLevel, RegionName.Value(), _bank->RequiredPlayerLevel());
}

static std::string Time(int32_t seconds) { return TimeFormat::FormatTime(seconds, *The<LocalizationService>()); }

void BankViewModel::ShowTarget() {
  const MatchmakingEntry& target = *_matchmakingEntry;
  TextTimer = Time(target.TimeToOpen);
  IsTimerActive = target.TimeToOpen > 0;
  if (!target.Crate) return QuibDebug::LogError("No crate data for the opponent " + target.PlayerId + ".");
  GameItemName = _targetBank;
  ShowKind(target.Crate);
  AttackButtonInteract = true;
  ShowDefenders(target.DefendersList);
}

// ---- The player's own bank

static bool HasEnoughDefenders() {
  const auto teams = The<TeamSelectionFacade>();
  const auto characters = int32_t(The<CharacterFacade>()->GetUnlockedCharactersList().size());
  return characters - teams->GetDefendersCount() >= teams->GetMinCharactersPerTeam();
}

void BankViewModel::ShowBank() {
  GameItemName = _bank->GameItem->Name();
  TextBankName = _bank->Name();
  BankAvailability = _available;
  RequiredPlayerLevel = _bank->RequiredPlayerLevel();
  _isBeingFilled = _bank->IsBeingFilled();
  AssignButtonInteract = HasEnoughDefenders() && !_isBeingFilled;
  ShowCrate();
  ShowStatus();
  RequestOpponent();
}

// A lost crate can't be won back, so the card shows its bank as free.
static ECrateOffer OfferOf(const BankDataInfo& bank) {
  return bank.Status() == BankSlotStatus::Lost ? ECrateOffer::None : CrateOffer::Of(bank).Kind;
}

void BankViewModel::ShowStatus() {
  const BankSlotStatus status = _bank->Status();
  const ECrateOffer offer = OfferOf(*_bank);
  BankStatus = int32_t(status);
  BankCrateStoled = status == BankSlotStatus::Revenge;
  BankUnderAtack = status == BankSlotStatus::UnderAttack;
  Offer = int32_t(offer);
  OpemButtonAvailable = OpenButtonInteract = offer == ECrateOffer::Open;
  InstantOpenButtonInteract = offer == ECrateOffer::OpenForGems;
}

void BankViewModel::ShowCrate() {
  const auto before = std::exchange(_crateDataInfo, _bank->GetCrate());
  if (before != _crateDataInfo) ShowOpponent({});
  BankSlotFree = !_crateDataInfo;
  _shownSeconds = 0;
  ShowKind(_crateDataInfo ? _crateDataInfo->GameItem : nullptr);
  if (!_crateDataInfo) return ShowDefenders({});
  const int32_t secondsLeft = _crateDataInfo->TimeToOpenInSeconds();
  TextTotalTime = Time(secondsLeft);
  ShowTime(secondsLeft, "0");
  // The thief's defenders come with the response about the thief.
  if (_bank->Status() == BankSlotStatus::Revenge) return;
  const auto own = _bank->GetDefendersAttribs();
  ShowDefenders({own.begin(), own.end()});
}

void BankViewModel::ShowKind(const std::shared_ptr<GICrate>& crate) {
  CrateIcon = crate;
  CrateTier = crate ? crate->TierLocKey() : "";
}

void BankViewModel::ShowTime(int32_t secondsLeft, const std::string& textWhenReady) {
  _shownSeconds = secondsLeft;
  IsTimerActive = secondsLeft > 0;
  TextTimer = secondsLeft > 0 ? Time(secondsLeft) : textWhenReady;
  TextGems = _crateDataInfo->CostToOpen();
}

void BankViewModel::HandleFrame() {
  if (!_bank || !_crateDataInfo || _shownSeconds == 0) return;
  const int32_t secondsLeft = _crateDataInfo->TimeToOpenInSeconds();
  if (secondsLeft == _shownSeconds) return;
  ShowTime(secondsLeft, "");
  if (secondsLeft > 0) return;
  if (_bank->GetCrate() == _crateDataInfo) return ShowStatus();
  UpdateData();  // the time for revenge is over: the thief keeps the crate
}

// Unchanged defenders are not set again, because their portraits would flicker.
void BankViewModel::ShowDefenders(Defenders defenders) {
  std::erase(defenders, nullptr);
  const auto isSame = [](const auto& a, const auto& b) { return *a == *b && a->Power() == b->Power(); };
  if (!_ignoreSameDefendersCheck && !defenders.empty() &&
      std::ranges::is_permutation(defenders, DefenderList.Value(), isSame)) {
    return;
  }
  int32_t power = 0;
  for (const auto& defender : defenders) power += defender->Power();
  TextTotalDefense = power;
  BankHasDefenders = !defenders.empty();
  DefenderList = std::move(defenders);
}

// ---- The other player of a theft

void BankViewModel::RequestOpponent() {
  _opponent.Forget();  // a response may still arrive for the bank's former crate
  IsLoadingData = false;
  const BankSlotStatus status = _bank->Status();
  std::string playerId = AccountSystem::Instance().Owner(), bankId = _bank->PlayerItemId();
  if (_crateDataInfo) {
    if (status != BankSlotStatus::Contested && status != BankSlotStatus::Revenge) return;
    const PlayerItemCrate& crate = *_crateDataInfo->PlayerItemCrate;
    playerId = crate.ContestantId;
    bankId = crate.ContestantInfo.PlayerBankId;
  } else if (status != BankSlotStatus::Lost || _isThiefUnknown) {
    return;
  }
  IsLoadingData = !IsOpponentInfoCached;
  const Engine::Callback<void(const BankStolenCrateEntryResult&)> showResult =
      _opponent.MakeCallback([this](const BankStolenCrateEntryResult& result) { ApplyOpponent(result); });
  The<MatchMakingFacade>()->GetBankStolenCrateEntry(status, playerId, bankId, showResult,
                                                    [showResult] { showResult({}); });
}

void BankViewModel::ApplyOpponent(const BankStolenCrateEntryResult& result) {
  IsLoadingData = false;
  const bool isKnown = !result.Name.empty();
  if (_crateDataInfo) {
    RevengeButtonInteract = isKnown;
    if (!isKnown) return;  // keeps the opponent shown before
    ShowOpponent(result);
    return ShowDefenders(result.ThiefDefenders);
  }
  ShowOpponent(result);
  if (isKnown) return;
  _isThiefUnknown = true;
  UpdateData();
}

void BankViewModel::ShowOpponent(const BankStolenCrateEntryResult& opponent) {
  RevengeOpponentName = opponent.Name;
  RevengeOpponentLevel = opponent.Level;
  RevengeOpponentTrophies = opponent.Trophies;
  HasTitle = !opponent.TitleId.empty();
  RevengeOpponentTitle = HasTitle ? The<PlayerProfileFacade>()->GetTitleById(opponent.TitleId) : "";
  IsOpponentInfoCached = !opponent.Name.empty();
  _thiefId = opponent.ThiefId;
}

void BankViewModel::OnPlayerNamePressed() {
  std::string id = _thiefId;
  if (const auto crate = _bank ? _bank->GetCrate() : nullptr) {
    const PlayerItemCrate& item = *crate->PlayerItemCrate;
    id = item.ContestantId == AccountSystem::Instance().Owner() ? item.OwnerId : item.ContestantId;
  }
  if (!id.empty()) Morvent::UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE, id);
}

// ---- The player's actions

bool BankViewModel::Open(bool instantOpen) {
  if (!_crateDataInfo) throw Engine::MissingError("Crate is NULL");
  return _crateDataInfo->OpenCrate(instantOpen);
}

void BankViewModel::OpenCrateCommand() { OpenCrate(); }

void BankViewModel::OpenInstantCrateCommand() {
  if (!_crateDataInfo || !TutorialStatus::IsCompleted()) return void(OpenInstantCrate());
  const auto open = [this, crate = _crateDataInfo] {
    if (_crateDataInfo == crate) OpenInstantCrate();  // another crate: the first has been stolen meanwhile
  };
  GemConfirmation::Show(_crateDataInfo->CostToOpen(), "gem_confirmation_crates", Engine::Bind(this, open), 2);
}

// If the popup with the explanation has replaced the card's screen, the crate opens in a popup of its own.
void BankViewModel::ShowInfo() {
  if (!_crateDataInfo) return;
  const auto makeOpener = [this](bool isInstant) {
    return Engine::Bind(this, [this, isInstant, crate = _crateDataInfo] {
      if (IsShown()) return isInstant ? OpenInstantCrate() : OpenCrate();
      if (!crate->OpenCrate(isInstant)) return false;
      Morvent::UIManager::Instance().ChangeState(UIStateConstants::CRATES_POPUP);
      return true;
    });
  };
  The<InfoButtonFacade>()->ShowInfoPopup(
      BankCrateInfoPopupContext{.CrateData = _crateDataInfo,
                                .BankData = _bank,
                                .OpenCrate = makeOpener(false),
                                .OpenInstantCrate = makeOpener(true),
                                .Revenge = Engine::Bind<&BankViewModel::Revenge>(this)});
}

void BankViewModel::AssignCrate() {
  Morvent::MessageRouter::RaiseMessage(UICrateAssignedMessage());
  AssignButtonInteract = false;
  if (_bank) The<BankFacade>()->SelectBank(_bank->Id());
}

void BankViewModel::Attack() {
  if (_matchmakingEntry) The<PvpBattleModeFacade>()->StartRaidMatchSetup(_matchmakingEntry);
}

// The crate may have been opened since the card or its explanation was drawn.
static void ShowTooLateForRevenge() {
  const auto popup = std::make_shared<ErrorConfigData>();
  popup->Title = "warning_error_title";
  popup->Message = "bank_revenge_too_late";
  Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.Severity = EErrorSeverity::Warning,
                                                                .Behaviour = EErrorBehaviour::CrateAlreadyOpened,
                                                                .Service = EServiceErrorGroup::Crate,
                                                                .ErrorConfigData = popup});
}

// The battle looks up its opponent by the selected bank.
void BankViewModel::Revenge() {
  if (!_bank) return;
  const auto crate = _bank->GetCrate();
  if (!crate) return ShowTooLateForRevenge();
  The<BankFacade>()->SelectBank(_bank->Id());
  RevengeButtonInteract = false;
  const auto lock = UIManagerUtils::Lock(true);
  const auto fight = [this, lock](const std::shared_ptr<MatchmakingEntry>& thief) {
    ClosePopup(*this);
    The<PvpBattleModeFacade>()->StartRevengeMatchSetup(thief);
  };
  The<PvpBattleModeFacade>()->GetRevengeInfo(crate->PlayerItemCrate, Engine::Bind(this, fight),
                                             Engine::Bind(this, [this, lock] { RevengeButtonInteract = true; }));
}

void BankViewModel::SpinNow() { UIStateResolver::GotoGacha("gacha_premium"); }

// ---- Updates

void BankViewModel::HandleAssigned(const AssignCrateMessage& message) {
  if (!_bank || !message.BankPlayerItem || message.BankPlayerItem->ItemId != _bank->Id()) return;
  if (message.Assigned) return UpdateData();
  AssignButtonInteract = true;
}
void BankViewModel::HandleContest(const CrateContestStateChangedMessage& message) {
  if (_bank && message.LocalBankId == _bank->PlayerItemId()) UpdateData();
}
// The card may be shown before the server has sent the player's crate. In the first tutorial the player can't leave
// without it.
void BankViewModel::HandleItems(const InventoryItemsMessage&) {
  if (!_bank || _crateDataInfo) return;
  const bool isRefused = _isBeingFilled && !_bank->IsBeingFilled();
  if (isRefused || _bank->GetCrate()) UpdateData();
}

}  // namespace Quib
