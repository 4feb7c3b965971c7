#pragma once

#include "source/Features/Arena/ArenaPusherMessages.h"

namespace Quib {

// The player's own channel, on which he hears that somebody has attacked his team.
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
