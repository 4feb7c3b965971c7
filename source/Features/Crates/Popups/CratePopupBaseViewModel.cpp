#include "source/Features/Crates/Popups/CratePopupBaseViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/CrateInfoPopupContexts.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Features/Crates/CratesStates.h"
#include "source/Features/Crates/Popups/CrateFigure.h"
#include "source/Features/InfoPopups/InfoPopupsStates.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/PvpBattleModeFacade.h"
#include "source/Features/Rewards/RewardCards.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Dialogs/GemConfirmation.h"
#include "source/Game/Dialogs/GenericMessagePopupData.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CratePopupBaseViewModel, InitializableViewModel, TextTopTitle, CrateTier, TextTopTimer, OpensForGems, TextGems,
         IsLoadingCrate, CrateInteractable, BanksList, CrateOpening, Rewards, NewestCard, CanCollect, OpenedTitle,
         Close, OnInfoButtonClick, _crate, _openedCrate);

using Morvent::UIManager;
using State = UIStateConstants;
using Layer = UILayerConstants;

void CratePopupBaseViewModel::Initialize() {
  using Self = CratePopupBaseViewModel;
  ListenWhileShown<&Self::HandleDrops, &Self::HandleLeaving, &Self::HandleBackgroundClick>(this);
}

void CratePopupBaseViewModel::OnShow() {
  InitializableViewModel::OnShow();
  The<CrateFacade>()->OnCrateOpened.Add(Engine::Bind<&CratePopupBaseViewModel::HandleOpened>(this));
}

void CratePopupBaseViewModel::OnHide() {
  The<CrateFacade>()->OnCrateOpened.Remove(Engine::Bind<&CratePopupBaseViewModel::HandleOpened>(this));
  StopRoutine(_leaving);
  EndOpening();
  _crate->Clear();
  BanksList = {};
  InitializableViewModel::OnHide();
}

void CratePopupBaseViewModel::HandleFrame() {
  const bool isLoading = _crate->IsLoading() || _openedCrate->IsLoading();
  if (IsShown() && IsLoadingCrate != isLoading) IsLoadingCrate = isLoading;
}

// ---- The crate that needs a place

std::shared_ptr<GICrate> CratePopupBaseViewModel::WaitingCrate() const {
  return _currentCrate ? _currentCrate->GameItem : nullptr;
}

static std::string NameOf(const std::shared_ptr<GICrate>& crate) {
  return crate ? Localized(LocalizationFacade::NameKeyOf(*crate)) : "";
}

void CratePopupBaseViewModel::ShowCurrentCrate(const std::shared_ptr<CrateDataInfo>& crate) {
  _currentCrate = crate;
  CrateInteractable = crate != nullptr;
  const auto texts = The<LocalizationService>();
  TextTopTitle = NameOf(WaitingCrate());
  CrateTier = crate && crate->GameItem ? crate->GameItem->TierLocKey() : "";
  TextTopTimer = crate ? TimeFormat::FormatTime(crate->TimeToOpenInSeconds(), *texts) : "";
  OpensForGems = crate && crate->CanOpenAtOnce();
  TextGems = crate ? crate->CostToOpen() : 0;
}

// If the popup that explains the crate has replaced this one, the crate opens in CRATES_POPUP.
bool CratePopupBaseViewModel::TryOpenInstantCrate() {
  if (!_currentCrate || !IsIdle() || !_currentCrate->OpenCrate(true)) return false;
  if (IsShown()) {
    StartOpening({.Crate = _currentCrate->GameItem, .IsOwn = true, .FliesIn = true});
  } else {
    UIManager::Instance().ChangeState(State::CRATES_POPUP);
  }
  return true;
}

void CratePopupBaseViewModel::ConfirmGems() {
  if (!_currentCrate) return;
  const auto open = [this, crate = _currentCrate] {
    if (_currentCrate == crate) TryOpenInstantCrate();
  };
  GemConfirmation::Show(_currentCrate->CostToOpen(), "gem_confirmation_crates", Engine::Bind(this, open), 2);
}

void CratePopupBaseViewModel::OnInfoButtonClick() {
  if (!_currentCrate) return;
  The<InfoButtonFacade>()->ShowInfoPopup(
      CrateInfoPopupContext{Engine::Bind<&CratePopupBaseViewModel::TryOpenInstantCrate>(this), _currentCrate});
}

// ---- The crate leaves for a bank

bool CratePopupBaseViewModel::CallCrateToBank() {
  if (!IsIdle() || !_currentCrate) return false;
  _leaving = StartRoutine(LeaveForBank());
  return true;
}

// Takes a copy of the crate: closing the popup ends the calling routine, and may clear the popup's own.
static void OpenDefendersSetup(std::shared_ptr<CrateDataInfo> crate) {
  UIManager::Instance().DisableLayer(Layer::CRATE_POPUP_LAYER);
  The<PvpBattleModeFacade>()->StartDefendersSetup(crate);
}
Engine::Routine CratePopupBaseViewModel::LeaveForBank() {
  co_await Engine::NextFrame();  // the bank is selected only after this call has returned
  co_await _crate->Leave();
  OpenDefendersSetup(_currentCrate);
}

// ---- The banks

void CratePopupBaseViewModel::GenerateBanksList(const std::shared_ptr<GICrate>& crate) {
  const int32_t highestLevel = The<InventoryFacade>()->PlayerExperience.MaxLevel;
  std::vector<BankFacade::Bank> banks;
  The<BankFacade>()->GetAllBanksSortedNonAlloc(banks);
  std::vector<std::shared_ptr<BankCardData>> cards;
  for (const auto& bank : banks) {
    if (bank->RequiredPlayerLevel() > highestLevel) continue;
    cards.push_back(std::make_shared<BankCardData>(
        BankCardData{.BankData = bank,
                     .CrateItem = crate,
                     .CallCrate = Engine::Bind<&CratePopupBaseViewModel::CallCrateToBank>(this),
                     .OpenCrate = Engine::Bind<&CratePopupBaseViewModel::OpenCrateFromBank>(this),
                     .PlayerHasCrateDefendersRequired = _playerHasCrateDefendersRequired}));
  }
  BanksList = std::move(cards);
}

static std::vector<std::shared_ptr<PlayerItemCrate>> AssignedCrates() {
  auto crates = The<InventoryFacade>()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
  std::erase_if(crates, [](const auto& crate) { return crate->State != ECrateState::Assigned; });
  return crates;
}
static std::vector<std::string> DefendersOf(const std::vector<std::shared_ptr<PlayerItemCrate>>& crates) {
  std::vector<std::string> defenders;
  for (const auto& crate : crates) {
    const std::vector<std::string>& own = crate->OwnSide().Defenders;
    defenders.insert(defenders.end(), own.begin(), own.end());
  }
  return defenders;
}

void CratePopupBaseViewModel::CheckCrateDefendersRestrictions() {
  const auto crate = The<CrateFacade>()->NewCrate;
  const auto rules =
      crate && crate->GameItem ? StageRestrictions::Of(crate->GameItem->DefenderRestrictions()) : nullptr;
  _playerHasCrateDefendersRequired = !rules || The<MatchMakingFacade>()->CheckPlayerHasCrateRequirements(
                                                   rules->SlotRules, DefendersOf(AssignedCrates()));
}

void CratePopupBaseViewModel::ShowBanks() {
  const bool isFree = UIManagerUtils::IsAtOneOfTheseStates({State::CRATES_POPUP, State::BANK_MANAGER_POPUP}) &&
                      !UIManagerUtils::IsAtUIState(InfoPopupsStates::BRAWL_RESTRICTIONS_INFO_POPUP);
  if (!isFree) return;
  if (!_playerHasCrateDefendersRequired) {
    return UIManager::Instance().ChangeState(
        CratesStates::NO_DEFENDERS, GenericMessagePopupData{.Title = "crate_info_no_allowed_defender_title",
                                                            .Message = "crate_info_no_allowed_defender_description"});
  }
  const auto crates = AssignedCrates();
  const size_t banks = The<InventoryFacade>()->GetItemsByType(EPlayerItemType::Bank).size();
  const auto free = int32_t(The<CharacterFacade>()->GetUnlockedCharactersList().size() - DefendersOf(crates).size());
  if (free < The<TeamSelectionFacade>()->GetMinCharactersPerTeam() && crates.size() < banks) {
    UIManager::Instance().ChangeState(CratesStates::NO_DEFENDERS);
  }
}

// ---- A crate opens

bool CratePopupBaseViewModel::OpenCrateFromBank(const std::shared_ptr<GICrate>& crate) {
  if (!IsIdle()) return false;
  StartOpening({.Crate = crate});
  return true;
}

void CratePopupBaseViewModel::StartOpening(Opening opening) {
  _drops = opening.Holds;
  _isOwnCrateOpening = opening.IsOwn;
  _isSkipping = CanCollect = false;
  OpenedTitle = NameOf(opening.Crate);
  CrateOpening = true;
  UIManager::Instance().ChangeState(State::REWARD_TOOLTIP_BACKGROUND_BLOCKER);
  _opening = StartRoutine(ShowOpening(std::move(opening)));
}

Engine::Routine CratePopupBaseViewModel::ShowOpening(Opening opening) {
  if (opening.Crate) {
    _openedCrate->Show(opening.Crate, opening.HasWonIt);
  } else {
    _openedCrate->ShowModel(opening.Model, opening.HasWonIt);
  }
  co_await Engine::Until([this] { return !_openedCrate->IsLoading(); });
  if (opening.FliesIn) co_await _openedCrate->FlyFrom(_crate->Owner());
  co_await Engine::Until([this] { return _drops != nullptr; });
  _openedCrate->Open();
  ShowRewards(*_drops);
}

void CratePopupBaseViewModel::ShowRewards(const Drops& drops) {
  if (drops.empty()) return HandleAllThere();
  const auto cards = RewardCards::Of(drops);
  const auto last = float(drops.size()) - 1;
  cards->OnRevealItem.Add(Engine::Bind(this, [this, last, shown = 0](const Engine::Any&) mutable {
    _openedCrate->Pop();
    NewestCard = ScrollRectData{.Value = last > 0 ? float(shown++) / last : 0};
  }));
  cards->OnFinishAllAnimations.Add(Engine::Bind<&CratePopupBaseViewModel::HandleAllThere>(this));
  Rewards = cards;
  if (_isSkipping) cards->SkipAllAnimations();
}

void CratePopupBaseViewModel::Reveal(const Drops& drops) {
  if (CrateOpening && !_drops) _drops = std::make_shared<Drops>(drops);
}

void CratePopupBaseViewModel::EndOpening() {
  if (!CrateOpening) return;
  StopRoutine(_opening);
  _drops = nullptr;
  Rewards = {};
  _openedCrate->Clear();
  CrateOpening = CanCollect = false;
  UIManager::Instance().DisableLayer(Layer::REWARD_TOOLTIP_BACKGROUND_LAYER);
}
void CratePopupBaseViewModel::Close() { EndOpening(); }

void CratePopupBaseViewModel::HandleDrops(const RewardDropMessage& message) {
  if (!CrateOpening || !The<CrateFacade>()->TakeUnseenCrates().Opened) return;  // these rewards aren't the crate's
  Reveal(The<RewardInjection>()->GetUpdatedRewards(message.RewardId, message.Drops));
}

void CratePopupBaseViewModel::HandleOpened(bool isSuccess) {
  if (!isSuccess && CrateOpening) HandleRefusal();
}

void CratePopupBaseViewModel::HandleBackgroundClick(const RewardScreenBackgroundClickMessage&) {
  if (!CrateOpening || IsLoadingCrate) return;
  _isSkipping = true;
  _openedCrate->EndFlight();
}

}  // namespace Quib
