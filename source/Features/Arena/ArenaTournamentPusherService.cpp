#include "source/Features/Arena/ArenaTournamentPusherService.h"

#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<ArenaTournamentPusherService> _entry(37);

void ArenaTournamentPusherService::Initialize() {
  Status = EStatus::Ready;
  OnSubscribeFail.Add(Engine::Bind<&ArenaTournamentPusherService::AnnounceFailedSubscription>(this));
}

bool ArenaTournamentPusherService::SubscribeToArenaChannel(const std::string& tournamentId, const std::string& poolId) {
  const std::string name = GetChannelName(EChannelCategory::Arena, poolId);
  const auto last = std::ranges::find_if(
      _pools, [&](const auto& pool) { return pool.first != name && pool.second.TournamentId == tournamentId; });
  // Late messages of the tournament's former pool would change the new one.
  if (last != _pools.end()) UnsubscribeFromArenaChannel(last->second.Id);
  if (IsSubscribedToChannel(name)) return false;
  _pools.emplace(name, Pool{tournamentId, poolId});
  SubscribeToChannel(name);
  return true;
}

void ArenaTournamentPusherService::UnsubscribeFromArenaChannel(std::string poolId) {
  const std::string name = GetChannelName(EChannelCategory::Arena, poolId);
  _pools.erase(name);
  UnsubscribeFromChannel(name, {});
  OnPoolLeft.Raise(poolId);
}

void ArenaTournamentPusherService::Announce(const std::string& channelName) {
  const auto pool = _pools.find(channelName);
  if (pool == _pools.end()) return;
  pool->second.IsAnnounced = true;
  OnArenaTournamentSubscribe.Raise(std::string(pool->second.TournamentId));
}

// Announces a failure only if nothing was announced for this channel yet: listeners may subscribe again, which would
// otherwise repeat this forever.
void ArenaTournamentPusherService::AnnounceFailedSubscription(const std::string& channelName) {
  const auto pool = _pools.find(channelName);
  if (pool != _pools.end() && !pool->second.IsAnnounced) Announce(channelName);
}

void ArenaTournamentPusherService::OnChannelSubscribeSuccess(Engine::Ref<Belvox::Channel> channel) {
  AbstractPusherService::OnChannelSubscribeSuccess(channel);
  if (channel) Announce(channel->Name);
}

template <class T>
void ArenaTournamentPusherService::Forward(Belvox::Channel& channel, T update, Engine::Event<const T&>& listeners) {
  const auto pool = _pools.find(channel.Name);
  if (pool != _pools.end()) update.TournamentId = pool->second.TournamentId;
  listeners.Raise(update);
}

void ArenaTournamentPusherService::BindChannelHandlers(Belvox::Channel& channel) {
  static const ArenaPusherBattleStateParser states;
  static const ArenaPusherLeaderboardParser leaderboards;
  BindToChannel<ArenaBattleStateData>("arena-state-update-event", channel,
                                      Engine::Bind(this,
                                                   [this](Belvox::Channel& from, const ArenaBattleStateData& update) {
                                                     Forward(from, update, OnPusherArenaStateUpdate);
                                                   }),
                                      states);
  BindToChannel<ArenaLeaderboardPusherData>(
      "arena-leaderboard-update-event", channel,
      Engine::Bind(this,
                   [this](Belvox::Channel& from, const ArenaLeaderboardPusherData& update) {
                     Forward(from, update, OnPusherArenaLeaderboardUpdate);
                   }),
      leaderboards);
}

}  // namespace Quib
