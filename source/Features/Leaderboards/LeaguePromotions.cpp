// Announces changes of the player's league: first each promotion, then a demotion.

#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Leaderboards/LeaderboardStrategy.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void LeaderboardStrategy::RequestCheckPromotion() {
  const auto mark = _promotionCheck.Begin();
  if (!mark) return;
  _service->CheckPromotion(
      _config->LeaderboardId,
      Engine::Bind(this, [this, mark](const CheckPromotionResponse& response) { HandlePromotionCheck(response); }),
      Engine::Bind(this, [this] {
        _failedNewsRequests.push_back(Engine::Bind<&LeaderboardStrategy::RequestCheckPromotion>(this));
      }));
}

bool LeaderboardStrategy::HasPlayerBeenPromotedTo(Id leagueId) const {
  const int32_t league = GetIndexByLeague(leagueId);
  return league >= 0 && league <= _highestLeague;
}

// Returns each league that the player has reached for the first time; if there is none, the one to which the player has
// returned.
static std::vector<int32_t> PromotionsOf(const CheckPromotionResponse& response) {
  const auto& [now, before] = response;
  int32_t first = before.MaxLeagueIndex + 1, last = now.MaxLeagueIndex;
  if (first > last) {
    last = now.CurrentLeagueIndex;
    first = std::max(before.CurrentLeagueIndex + 1, last <= before.MaxLeagueIndex ? last : 0);
  }
  std::vector<int32_t> promotions;
  for (int32_t league = first; league <= last; ++league) promotions.push_back(league);
  return promotions;
}

void LeaderboardStrategy::HandlePromotionCheck(const CheckPromotionResponse& response) {
  QuibDebug::Log(response.ToString());
  _highestLeague = std::max(response.Previous.MaxLeagueIndex, response.Current.MaxLeagueIndex);
  std::vector<int32_t> promotions = PromotionsOf(response);
  if (promotions.empty()) return ShowDemotion(response);
  std::erase_if(promotions, [this](int32_t league) {
    return !GetLeagueByIndex(league) || !_shownPromotions.insert(league).second;
  });
  if (!promotions.empty()) ShowPromotions(promotions, 0, response);
}

template <class T>
static void Enqueue(const char* state, T message) {  // the queue shows it once the player is at home
  The<QueueService>()->Enqueue(std::make_shared<ChangeStateMessageQueueCommand<T>>(
      state, std::move(message), EQueuePriority::UIState_LeaguePromotion));
}

// The next promotion waits until this one's rewards are known, so that they are shown in order.
void LeaderboardStrategy::ShowPromotions(const std::vector<int32_t>& leagues, size_t next,
                                         const CheckPromotionResponse& response) {
  if (next == leagues.size()) return ShowDemotion(response);
  const League league = GetLeagueByIndex(leagues[next]);
  auto show = [this, leagues, next, response, league](const Rewards& rewards) {
    LeaguePromotionMessage message;
    message.Info = league;
    message.Rewards = rewards;
    message.IsLastPromotion = next + 1 == leagues.size();
    message.IsNewMaxLeague = response.Previous.MaxLeagueIndex < response.Current.MaxLeagueIndex;
    Enqueue(UIStateConstants::LEADERBOARDS_PROMOTION, message);
    ShowPromotions(leagues, next + 1, response);
  };
  // The server may report each promotion only once, so a failed request for its rewards is kept for later.
  auto retryLater = [this, leagues, next, response] {
    _failedNewsRequests.push_back(
        Engine::Bind(this, [this, leagues, next, response] { ShowPromotions(leagues, next, response); }));
  };
  GetRewards(league->LeagueId, Engine::Bind(this, show), Engine::Bind(this, retryLater));
}

void LeaderboardStrategy::ShowDemotion(const CheckPromotionResponse& response) {
  const auto& [now, before] = response;
  const bool hasFallen = now.CurrentLeagueIndex < before.CurrentLeagueIndex ||
                         (before.MaxLeagueIndex < now.MaxLeagueIndex && now.CurrentLeagueIndex < now.MaxLeagueIndex);
  const League league = hasFallen ? GetLeagueByIndex(now.CurrentLeagueIndex) : nullptr;
  if (league) Enqueue(LeaderboardsStates::LEADERBOARDS_DEMOTION, LeagueDemotionMessage{{league}});
}

}  // namespace Quib
