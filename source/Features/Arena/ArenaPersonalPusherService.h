#pragma once

#include "source/Features/Arena/ArenaPusherMessages.h"

namespace Quib {

// The player's own channel, which reports attacks on the player's team.
class ArenaPersonalPusherService : public AbstractPusherService {
 public:
  using AbstractPusherService::AbstractPusherService;
  void Initialize() override;
  void Dispose() override;

  Engine::Event<const ArenaBattleDefendedData&> OnBattleDefendedPusherMessage;

 protected:
  void BindChannelHandlers(Belvox::Channel& channel) override;

 private:
  void SubscribeToPersonalChannel();
};

}  // namespace Quib
