#include "source/Features/Home/Town/ZanrickBackgroundViewModel.h"

#include <algorithm>
#include <unordered_map>

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Components/UIBackgroundController.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/Goals/GoalsStates.h"
#include "source/Features/Home/HomeStates.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreStates.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

DESCRIBE(RegionBgObject, void, Region, BackgroundObject);
DESCRIBE(ZanrickBackgroundViewModel, InitializableViewModel, ShowsBackground, EnableBackgroundMask, _statesInTheWorld,
         _backgrounds, _defaulBackground, _eventBackgrounds, _arenaBackgroundColorSet, _zaphBackgroundColorSet,
         _allianceWarsBackgroundColorSet, _battlePassBackgroundColorSet, _enduranceTowerColorSet);

void ZanrickBackgroundViewModel::Initialize() {
  ListenWhileShown<&ZanrickBackgroundViewModel::HandleRegion, &ZanrickBackgroundViewModel::HandleLeaderboard>(this);
}

void ZanrickBackgroundViewModel::HandleEnable() {
  InitializableViewModel::HandleEnable();
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&ZanrickBackgroundViewModel::ResolveBackground>(this));
}
void ZanrickBackgroundViewModel::HandleDisable() {
  UIManager::Instance().OnAfterViewStateChange.Remove(
      Engine::Bind<&ZanrickBackgroundViewModel::ResolveBackground>(this));
  InitializableViewModel::HandleDisable();
}

void ZanrickBackgroundViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const std::string state = UIManagerUtils::GetActiveStateOnLayer(0);
  if (!state.empty()) ResolveBackground("", state, 0, {});
}

// ---- Choosing the background

void ZanrickBackgroundViewModel::ResolveBackground(const std::string& previous, const std::string& next, int32_t layer,
                                                   const Engine::Any&) {
  if (layer != 0) return;
  const bool isNone = next.empty() || next == State::NONE;
  ShowsBackground = !isNone && !UIManagerUtils::IsAtOneOfTheseStates(_statesInTheWorld);
  if (next == State::LOGIN_CALENDAR) return;
  if (_frameOfChoice != Engine::Time::Frame())
    ChooseFor(previous, next);  // unless the opening screen has set it in this frame
  EnableBackgroundMask = next == State::EVENT_QUESTS;
}

void ZanrickBackgroundViewModel::ChooseFor(const std::string& previous, const std::string& next) {
  static const std::unordered_map<std::string, BgColorSet ZanrickBackgroundViewModel::*> events{
      {GoalsStates::BATTLE_PASS, &ZanrickBackgroundViewModel::_battlePassBackgroundColorSet},
      {GoalsStates::BATTLE_PASS_1, &ZanrickBackgroundViewModel::_battlePassBackgroundColorSet},
      {ZaphStates::ZAPH_EVENT_HUB, &ZanrickBackgroundViewModel::_battlePassBackgroundColorSet},
      {ZaphStates::ZAPH_EVENT, &ZanrickBackgroundViewModel::_battlePassBackgroundColorSet},
      {ZaphStates::ZAPH_ACHIEVEMENTS, &ZanrickBackgroundViewModel::_battlePassBackgroundColorSet},
      {ArenaStates::ARENA_TOURNAMENT_HUB, &ZanrickBackgroundViewModel::_arenaBackgroundColorSet},
      {ArenaStates::ARENA_TOURNAMENT_LOBBY, &ZanrickBackgroundViewModel::_arenaBackgroundColorSet},
      {ArenaStates::ARENA_TOURNAMENT_MATCHMAKING, &ZanrickBackgroundViewModel::_arenaBackgroundColorSet},
      {ArenaStates::ARENA_TOURNAMENT_LOG, &ZanrickBackgroundViewModel::_arenaBackgroundColorSet},
      {State::ALLIANCE_WARS_MATCHUP, &ZanrickBackgroundViewModel::_allianceWarsBackgroundColorSet},
      {State::ALLIANCE_WARS_STORE, &ZanrickBackgroundViewModel::_allianceWarsBackgroundColorSet}};
  if (const auto event = events.find(next); event != events.end()) {
    ShowEvent(this->*event->second);
  } else if (next == TeamsStates::SET_ATTACKERS || next == State::SET_DEFENDERS) {
    ChooseForTeam();
  } else if (next == CollectionStates::COLLECTION || next == CharactersStates::COLLECTION_STATS) {
    ShowRegion(The<CollectionFacade>()->Region());
  } else if (next == GachaStates::GACHA) {
    if (const auto gacha = The<GachaFacade>()->CurrentGacha()) ShowRegion(gacha->RegionId());
  } else if (next == StoreStates::SHOP_BUILDINGS || next == HomeStates::BUILDING_UPGRADE) {
    ShowRegion(The<ShopFacade>()->GetCurrentRegionId());
  } else if (next == State::SHOP_GENERIC) {
    ShowRegion("");
  } else if (next != LeaderboardsStates::LEADERBOARDS && next != State::LOADING_ERROR &&
             previous != State::LOADING_ERROR) {
    ShowRegion("");
  }
}

void ZanrickBackgroundViewModel::ChooseForTeam() {
  using enum ETeamSelectionKind;
  static const std::unordered_map<ETeamSelectionKind, BgColorSet ZanrickBackgroundViewModel::*> modes{
      {Arena, &ZanrickBackgroundViewModel::_arenaBackgroundColorSet},
      {Zaph, &ZanrickBackgroundViewModel::_zaphBackgroundColorSet},
      {AllianceWars, &ZanrickBackgroundViewModel::_allianceWarsBackgroundColorSet},
      {EnduranceTower, &ZanrickBackgroundViewModel::_enduranceTowerColorSet}};
  const ETeamSelectionKind kind = The<TeamSelectionFacade>()->CurrentTeamSelectionKind();
  if (const auto mode = modes.find(kind); mode != modes.end()) {
    ShowEvent(this->*mode->second);
  } else if (kind != CreateTeam && kind != None) {
    ShowRegion("");
  }
}

void ZanrickBackgroundViewModel::HandleRegion(const RegionSelectedMessage& message) {
  _frameOfChoice = Engine::Time::Frame();
  if (message.EnableDefaultBackground) return ShowDefault();
  const auto top = Engine::ParseColor(message.TopEventBgColor);
  const auto center = Engine::ParseColor(message.CenterEventBgColor);
  const auto bottom = Engine::ParseColor(message.BottomEventBgColor);
  const bool isEvent = message.RegionId == "event";
  if (isEvent && top && center && bottom) {
    ShowEvent({*top, *center, *bottom});
  } else if (isEvent && message.BackgroundColorSet) {
    ShowEvent(*message.BackgroundColorSet);
  } else {
    ShowRegion(message.RegionId);
  }
}

void ZanrickBackgroundViewModel::HandleLeaderboard(const LeaderboardSelectedMessage& message) {
  if (message.PlayerFeatureType == PlayerFeatureType::ArenaTournaments) {
    ShowEvent(_arenaBackgroundColorSet);
  } else {
    ShowDefault();
  }
}

// ---- Backgrounds

void ZanrickBackgroundViewModel::ShowRegion(const std::string& regionId) {
  if (UIManagerUtils::IsStatBoostState()) return;
  const auto region = std::ranges::find_if(
      _backgrounds, [&](const RegionBgObject& one) { return one.Region && one.Region->RegionId == regionId; });
  if (region == _backgrounds.end()) return ShowDefault();
  if (region->BackgroundObject) region->BackgroundObject->UpdateBackground();
}

void ZanrickBackgroundViewModel::ShowDefault() {
  if (_defaulBackground.BackgroundObject) _defaulBackground.BackgroundObject->UpdateBackground();
}

void ZanrickBackgroundViewModel::ShowEvent(const BgColorSet& colors) {
  if (_eventBackgrounds.empty()) return;
  const size_t turn = std::min(_nextEventBackground, _eventBackgrounds.size() - 1);
  if (const auto& background = _eventBackgrounds[turn].BackgroundObject) background->SetEventBackgroundColor(colors);
  _nextEventBackground = turn == 0 ? 1 : 0;
}

}  // namespace Quib
