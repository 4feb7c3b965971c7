/*
 * Decides which background lies behind the main screens. Two paths lead to a choice: a view state
 * change on layer 0 goes through ResolveBackground and ChooseFor, while messages from screens go
 * through HandleRegion and HandleLeaderboard. Both end in ShowRegion, ShowDefault or ShowEvent,
 * which hand the work to a background controller. A RegionSelectedMessage also notes its frame, so
 * that a state change later in the same frame doesn't override what the screen has asked for.
 */
#include "source/Features/Home/ZanrickBackgroundViewModel.h"

#include <algorithm>
#include <unordered_map>

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Components/UIBackgroundController.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Background = ZanrickBackgroundViewModel;
using Morvent::UIManager;
using State = UIStateConstants;

DESCRIBE(RegionBgObject, void, Region, BackgroundObject);
DESCRIBE(ZanrickBackgroundViewModel, InitializableViewModel, ShowsBackground, EnableBackgroundMask, _statesInTheWorld,
         _backgrounds, _defaulBackground, _eventBackgrounds, _arenaBackgroundColorSet, _zaphBackgroundColorSet,
         _allianceWarsBackgroundColorSet, _battlePassBackgroundColorSet, _enduranceTowerColorSet);

void Background::Initialize() { ListenWhileShown<&Background::HandleRegion, &Background::HandleLeaderboard>(this); }

void Background::HandleEnable() {
  InitializableViewModel::HandleEnable();
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Background::ResolveBackground>(this));
}
void Background::HandleDisable() {
  // Remove is given a newly built binding, so it has to name the same method and object as the one
  // in HandleEnable.
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Background::ResolveBackground>(this));
  InitializableViewModel::HandleDisable();
}

void Background::OnShow() {
  InitializableViewModel::OnShow();
  // Resolves the state that is already active, as the event reports only changes. There is no
  // previous state to pass.
  const std::string state = UIManagerUtils::GetActiveStateOnLayer(0);
  if (!state.empty()) ResolveBackground("", state, 0, {});
}

// ---- Which one belongs to what the player sees

void Background::ResolveBackground(const std::string& previous, const std::string& next, int32_t layer,
                                   const Engine::Any&) {
  if (layer != 0) return;
  const bool isNone = next.empty() || next == State::NONE;
  ShowsBackground = !isNone && std::ranges::count(_statesInTheWorld, next) == 0;
  // The login calendar keeps the background and the mask as they were; only ShowsBackground has
  // been updated by now.
  if (next == State::LOGIN_CALENDAR) return;
  if (_frameOfChoice != Engine::Time::Frame())
    ChooseFor(previous, next);  // the screen that opens may have asked already
  EnableBackgroundMask = next == State::EVENT_QUESTS;
}

void Background::ChooseFor(const std::string& previous, const std::string& next) {
  // Pointers to members instead of colours let one static map serve every instance and read that
  // instance's current set.
  static const std::unordered_map<std::string, BgColorSet Background::*> _events{
      {State::BATTLE_PASS, &Background::_battlePassBackgroundColorSet},
      {State::BATTLE_PASS_1, &Background::_battlePassBackgroundColorSet},
      {State::ZAPH_EVENT_HUB, &Background::_battlePassBackgroundColorSet},
      {State::ZAPH_EVENT, &Background::_battlePassBackgroundColorSet},
      {State::ZAPH_ACHIEVEMENTS, &Background::_battlePassBackgroundColorSet},
      {State::ARENA_TOURNAMENT_HUB, &Background::_arenaBackgroundColorSet},
      {State::ARENA_TOURNAMENT_LOBBY, &Background::_arenaBackgroundColorSet},
      {State::ARENA_TOURNAMENT_MATCHMAKING, &Background::_arenaBackgroundColorSet},
      {State::ARENA_TOURNAMENT_LOG, &Background::_arenaBackgroundColorSet},
      {State::ALLIANCE_WARS_MATCHUP, &Background::_allianceWarsBackgroundColorSet},
      {State::ALLIANCE_WARS_STORE, &Background::_allianceWarsBackgroundColorSet}};
  if (const auto event = _events.find(next); event != _events.end()) {
    ShowEvent(this->*event->second);
  } else if (next == State::SET_ATTACKERS || next == State::SET_DEFENDERS) {
    ChooseForTeam();
  } else if (next == State::COLLECTION || next == State::COLLECTION_STATS) {
    ShowRegion(The<CollectionFacade>()->Region());
  } else if (next == State::GACHA) {
    // Without a current gacha the background stays as it is.
    if (const auto gacha = The<GachaFacade>()->CurrentGacha()) ShowRegion(gacha->RegionId());
  } else if (next == State::SHOP_BUILDINGS || next == State::BUILDING_UPGRADE) {
    ShowRegion(The<ShopFacade>()->GetCurrentRegionId());
  } else if (next == State::SHOP_GENERIC) {
    ShowRegion("");
  } else if (next != State::LEADERBOARDS && next != State::LOADING_ERROR && previous != State::LOADING_ERROR) {
    // Leaderboards choose by their own message. Opening the loading error changes nothing, and
    // neither does going from it to a state that no branch above names, so the background from
    // before the error is still there.
    ShowRegion("");
  }
}

void Background::ChooseForTeam() {
  using enum ETeamSelectionKind;
  switch (The<TeamSelectionFacade>()->CurrentTeamSelectionKind()) {
    case Arena:
      return ShowEvent(_arenaBackgroundColorSet);
    case Zaph:
      return ShowEvent(_zaphBackgroundColorSet);
    case AllianceWars:
      return ShowEvent(_allianceWarsBackgroundColorSet);
    case EnduranceTower:
      return ShowEvent(_enduranceTowerColorSet);
    case Campaign:
    case Brawl:
    case Bank:
      return ShowRegion("");
    // These two keep the background that is already shown.
    case CreateTeam:
    case None:
      break;
  }
}

void Background::HandleRegion(const RegionSelectedMessage& message) {
  // Noted before any early return, so that a request for the default, too, counts as this frame's
  // choice.
  _frameOfChoice = Engine::Time::Frame();
  if (message.EnableDefaultBackground) return ShowDefault();
  const auto top = Engine::ParseColor(message.TopEventBgColor);
  const auto center = Engine::ParseColor(message.CenterEventBgColor);
  const auto bottom = Engine::ParseColor(message.BottomEventBgColor);
  const bool isEvent = message.RegionId == "event";
  // All three texts must parse as colours; if even one doesn't, the colour set is next, and
  // without one the id "event" goes to ShowRegion like any other.
  if (isEvent && top && center && bottom) {
    ShowEvent({*top, *center, *bottom});
  } else if (isEvent && message.BackgroundColorSet) {
    ShowEvent(*message.BackgroundColorSet);
  } else {
    ShowRegion(message.RegionId);
  }
}

void Background::HandleLeaderboard(const LeaderboardSelectedMessage& message) {
  if (message.PlayerFeatureType == PlayerFeatureType::ArenaTournaments) {
    ShowEvent(_arenaBackgroundColorSet);
  } else {
    ShowDefault();
  }
}

// ---- Backgrounds

void Background::ShowRegion(const std::string& regionId) {
  // In a stat boost state a region request changes nothing; ShowDefault and ShowEvent make no such
  // check when called directly.
  if (UIManagerUtils::IsStatBoostState()) return;
  const auto region = std::ranges::find_if(
      _backgrounds, [&](const RegionBgObject& one) { return one.Region && one.Region->RegionId == regionId; });
  if (region == _backgrounds.end()) return ShowDefault();
  // A region that is listed without a controller leaves the background alone; the common one is
  // for regions that aren't listed.
  if (region->BackgroundObject) region->BackgroundObject->UpdateBackground();
}

void Background::ShowDefault() {
  if (_defaulBackground.BackgroundObject) _defaulBackground.BackgroundObject->UpdateBackground();
}

void Background::ShowEvent(const BgColorSet& colors) {
  // This also keeps size() - 1 below from wrapping round to a huge number.
  if (_eventBackgrounds.empty()) return;
  // With two entries the turns go 0, 1, 0, 1. With a single one, the index 1 is cut to 0 each
  // time, so the same background gets the new colours. Entries after the second are never used.
  const size_t turn = std::min(_currentEventBackground, _eventBackgrounds.size() - 1);
  if (const auto& background = _eventBackgrounds[turn].BackgroundObject) background->SetEventBackgroundColor(colors);
  _currentEventBackground = turn == 0 ? 1 : 0;
}

}  // namespace Quib
