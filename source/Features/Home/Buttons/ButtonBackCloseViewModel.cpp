#include "source/Features/Home/Buttons/ButtonBackCloseViewModel.h"

#include <algorithm>
#include <map>

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Characters/CharacterBadges.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Crates/CrateBadges.h"
#include "source/Features/Gacha/GachaBadges.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/Home/HomeStates.h"
#include "source/Features/Raids/RaidBadges.h"
#include "source/Features/Raids/RaidsStates.h"
#include "source/Features/Store/StoreBadges.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Features/Store/StoreStates.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ButtonBackCloseViewModel, InitializableViewModel, IsHomeEnabled, ActivateLeftDefender, ActivateClose,
         Notification, HomeIconType, BtnClose, BtnBackDefender, _showNotifications, _screensWithoutHome);

using Morvent::UIManager;
using UI = UIStateConstants;

void ButtonBackCloseViewModel::Initialize() {
  _uiFacade = The<UiFlowFacade>();
  _storeLink = The<StoreLinkFacade>();
  _stateManager = The<QuibStateManager>();
  NotificationBadgeManager::Instance().Counted.Add(Engine::Bind<&ButtonBackCloseViewModel::CheckNotifications>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind(this, [this](const auto&...) { CheckNotifications(); }));
}

void ButtonBackCloseViewModel::OnShow() {
  InitializableViewModel::OnShow();
  UpdateButtons();
  CheckNotifications();
}

void ButtonBackCloseViewModel::HandleFrame() {
  if (IsShown()) UpdateButtons();
}

// ---- Which buttons are shown

struct HigherLevel {
  bool (*IsThere)();
  void (*Go)();
};
static std::map<GameState, HigherLevel>& HigherLevels() {
  static std::map<GameState, HigherLevel> levels;
  return levels;
}
ButtonBackCloseViewModel::LevelAbove::LevelAbove(GameState state, bool (*isThere)(), void (*go)()) {
  HigherLevels()[state] = {isThere, go};
}

static bool Shows(const char* state) { return std::ranges::count(UIManager::Instance().OrderedStates(), state) > 0; }

bool ButtonBackCloseViewModel::ComesFromMatch() const {
  return _uiFacade->PeekCrateUiState() == UiStateHelper::EndMatch && Shows(UI::SET_DEFENDERS);
}

static bool IsSettingDefenders(UiFlowFacade& flow) {
  const auto& screens = flow.History[0];
  return !screens.empty() && screens.back().State.find(UI::SET_DEFENDERS) != std::string::npos;
}

bool ButtonBackCloseViewModel::CanGoHome() const {
  const std::string& screen = UIManager::Instance().OrderedStates()[0];
  return !screen.empty() && std::ranges::count(_screensWithoutHome, screen) == 0 && !IsSettingDefenders(*_uiFacade) &&
         !_storeLink->ShouldHideHomeButton();
}

template <class T>
static void Show(PropertyBinding<T>& property, T value) {
  if (property.Value() != value) property = value;
}

// Called in each frame, since there are no events for the start of a store session, a battle or a level below.
void ButtonBackCloseViewModel::UpdateButtons() {
  const GameState state = _stateManager->CurrentState();
  const auto above = HigherLevels().find(state);
  Show(HomeIconType, int32_t(above != HigherLevels().end() && above->second.IsThere()));
  Show(IsHomeEnabled, state != GameState::Pranking);
  Show(ActivateClose, CanGoHome());
  // A store session can begin with a popup on the home screen, where there is nothing to go back to.
  const bool isAtHome = Shows(UI::HOME);
  Show(ActivateLeftDefender, ComesFromMatch() || (_storeLink->IsRunning() && !isAtHome));
}

// ---- Notifications on other screens

template <class Node>
static int32_t Count() {
  return NotificationBadgeManager::Instance().GetNotificationValue<Node>("", true);
}

// The notifications of the current screen, which the player sees there anyway.
static int32_t CountHere() {
  static constexpr std::pair<const char*, int32_t (*)()> _counts[] = {
      {UI::PRIZE_BATTLE, &Count<BattleModesNotificationBadgeNode>},
      {UI::BANK_MANAGER_POPUP, &Count<BankManagerNotificationBadgeNode>},
      {HomeStates::PRIZE_CRATE, &Count<BankManagerNotificationBadgeNode>},
      {CollectionStates::COLLECTION, &Count<CollectionNotificationBadgeNode>},
      {StoreStates::SHOP, &Count<ShopNotificationBadgeNode>},
      {GachaStates::GACHA, &Count<GachasNotificationBadgeNode>},
      {RaidsStates::BATTLE_LOG, &Count<DefenseLogNotificationBadgeNode>}};
  const auto states = UIManager::Instance().CurrentStates();
  if (states.empty()) return 0;
  const auto here = std::ranges::find(_counts, states.back(), [](const auto& one) { return std::string(one.first); });
  return here == std::end(_counts) ? 0 : here->second();
}

void ButtonBackCloseViewModel::CheckNotifications() {
  if (!_showNotifications || !IsShown()) return;
  Notification = InGameNotificationUtils::Format(std::max(Count<RootNotificationBadgeNode>() - CountHere(), 0));
}

// ---- Where the buttons lead

void ButtonBackCloseViewModel::BtnClose() {
  if (_storeLink->IsRunning()) _storeLink->CleanSession();
  _uiFacade->SetCrateUiState(UiStateHelper::None);
  const GameState state = _stateManager->CurrentState();
  if (state == GameState::Home) {
    const auto instead = std::exchange(OnHomeButtonClickOverride, {});
    if (instead && !instead.IsDead()) return instead();
    return UIManager::Instance().ChangeState(UI::HOME);
  }
  if (HomeIconType == 1) return HigherLevels()[state].Go();
  _stateManager->RequestStateChange(GameState::Home);
}

void ButtonBackCloseViewModel::BtnBackDefender() {
  if (_storeLink->IsRunning()) {
    const bool isInBattle = _stateManager->IsInVadovState();
    const bool hasLeftSession = (!isInBattle || !Shows(UI::SET_DEFENDERS)) && _storeLink->ExitStoreSession();
    if (!isInBattle) {
      if (!hasLeftSession) UIManager::Instance().ChangeState(UI::HOME);
      return;
    }
  }
  if (!ComesFromMatch()) return;
  UIManager::Instance().DisableLayer(0);
  UIManager::Instance().ChangeState(UI::CRATES_POPUP);
}

}  // namespace Quib
