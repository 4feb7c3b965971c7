#pragma once

#include "source/Features/Arena/ArenaPusherMessages.h"

namespace Quib {

// The channels of the pools in which the player takes part. Their messages don't name the tournament: the channel does.
class ArenaTournamentPusherService : public AbstractPusherService {
 public:
  using AbstractPusherService::AbstractPusherService;
  void Initialize() override;

  Engine::Event<const ArenaBattleStateData&> OnPusherArenaStateUpdate;
  Engine::Event<const ArenaLeaderboardPusherData&> OnPusherArenaLeaderboardUpdate;
  // The subscription has succeeded or failed. Earlier changes aren't sent on the channel and have to be requested.
  Engine::Event<const std::string&> OnArenaTournamentSubscribe;

  // Returns false if the channel is subscribed already: then OnArenaTournamentSubscribe isn't raised.
  bool SubscribeToArenaChannel(const std::string& tournamentId, const std::string& poolId);
  void UnsubscribeFromArenaChannel(std::string poolId);
  Engine::Event<const std::string&> OnPoolLeft;  // its id; also raised when the tournament's next pool is subscribed

 protected:
  void OnChannelSubscribeSuccess(Engine::Ref<Belvox::Channel> channel) override;
  void BindChannelHandlers(Belvox::Channel& channel) override;

 private:
  struct Pool {
    std::string TournamentId, Id;
    bool IsAnnounced = false;
  };
  void Announce(const std::string& channelName);
  void AnnounceFailedSubscription(const std::string& channelName);
  template <class T>
  void Forward(Belvox::Channel& channel, T update, Engine::Event<const T&>& listeners);

  std::map<std::string, Pool> _pools;  // by channel name
};

}  // namespace Quib
