#include "source/Features/Home/Houses/HomeScreenLeagueItem.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Animation/Play.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardLeagueInfo.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenLeagueItem, BaseHomeScreenItem, Shield, TrophyBar, HasProgress, _shieldAnimator);

void HomeScreenLeagueItem::Initialize() {
  _leaderboardFacade = The<LeaderboardFacade>();
  MessageRouter::AddListener<LeaguePromotionMessage>(Engine::Bind<&HomeScreenLeagueItem::HandlePromotion>(this));
  MessageRouter::AddListener<LeagueDemotionMessage>(Engine::Bind<&HomeScreenLeagueItem::HandleDemotion>(this));
  _leaderboardFacade->LeaderboardReadyCallback.Add(Engine::Bind<&HomeScreenLeagueItem::HandleLeaderboards>(this));
}

// ---- Requesting the league

// Sends a request only if the player's trophies have changed since the last successful request was sent.
void HomeScreenLeagueItem::OnEnterHomeScreen() {
  _leaderboardId = _leaderboardFacade->GetLeaderboardId(GetFeatureType());
  if (_leaderboardId.empty()) return;
  const int32_t trophies = _leaderboardFacade->GetCurrentEloAmount(_leaderboardId);
  if (_currentLeague && _lastTrophyAmount == trophies) return UpdateTrophyBar();
  _leaderboardFacade->GetLeagueRankInfo(
      _leaderboardId, "", Engine::Bind(this, [this, trophies](const auto& ranking) {
        if (!ranking) return;  // the next visit sends the request again
        _lastTrophyAmount = trophies;
        UpdateObject(_leaderboardFacade->GetLeagueByIndex(_leaderboardId, ranking->LeagueIndex));
      }));
}
void HomeScreenLeagueItem::HandleLeaderboards() {
  if (IsUnlocked() && !_currentLeague) OnEnterHomeScreen();
}
void HomeScreenLeagueItem::HandlePromotion(const LeaguePromotionMessage& message) {
  if (IsUnlocked() && message.Info && message.Info->LeaderboardId == _leaderboardId) UpdateObject(message.Info);
}
void HomeScreenLeagueItem::HandleDemotion(const LeagueDemotionMessage& message) {
  if (IsUnlocked() && message.Info && message.Info->LeaderboardId == _leaderboardId) UpdateObject(message.Info);
}

// ---- How it is shown

void HomeScreenLeagueItem::UpdateObject(const League& league) {
  if (!league) return;
  const bool isNew = !_currentLeague || _currentLeague->LeagueId != league->LeagueId;
  _currentLeague = league;
  UpdateTrophyBar();
  if (!isNew) return;
  LeaderboardFacade::LoadLeaderboardLeagueAssets(_shieldLoader, league,
                                                 Engine::Bind<&HomeScreenLeagueItem::ShowShield>(this));
}

void HomeScreenLeagueItem::ShowShield(const LeaderboardLeagueAssets& assets, const std::string&) {
  if (!assets.Pallete) return;
  const auto picture = GetPicture(*assets.Pallete);
  StopRoutine(_replacing);
  if (IsActiveAndEnabled()) {
    _replacing = StartRoutine(ReplaceShield(picture));
  } else {
    Shield = picture;
  }
}

Engine::Routine HomeScreenLeagueItem::ReplaceShield(Engine::Ref<Engine::Texture> shield) {
  if (Shield.Value()) co_await Play(_shieldAnimator, "leagueDown", "Gone");
  Shield = std::move(shield);
  co_await Play(_shieldAnimator, "leagueUp", "Come");
}

void HomeScreenLeagueItem::UpdateTrophyBar() {
  const League next = _leaderboardFacade->GetLeague(_leaderboardId, _currentLeague->NextLeagueId);
  TrophyBar = GetProgress(_leaderboardFacade->GetCurrentEloAmount(_leaderboardId), *_currentLeague, next.get());
  HasProgress = TrophyBar > 0;
}
float HomeScreenLeagueItem::GetShare(int32_t trophies, int32_t minimum, int32_t next) {
  if (next <= minimum) return 1;
  return std::clamp((float(trophies) - float(minimum)) / (float(next) - float(minimum)), 0.0f, 1.0f);
}

}  // namespace Quib
