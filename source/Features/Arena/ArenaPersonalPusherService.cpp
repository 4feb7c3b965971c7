#include "source/Features/Arena/ArenaPersonalPusherService.h"

#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<ArenaPersonalPusherService> _entry(38);

void ArenaPersonalPusherService::Initialize() {
  Status = EStatus::Ready;
  QuibPusher::Instance().OnPusherStarted.Add(
      Engine::Bind<&ArenaPersonalPusherService::SubscribeToPersonalChannel>(this));
}

void ArenaPersonalPusherService::Dispose() {
  QuibPusher::Instance().OnPusherStarted.Remove(
      Engine::Bind<&ArenaPersonalPusherService::SubscribeToPersonalChannel>(this));
  AbstractPusherService::Dispose();
}

void ArenaPersonalPusherService::SubscribeToPersonalChannel() {
  SubscribeToChannel(GetChannelName(EChannelCategory::Personal, AccountSystem::Instance().OwnId()));
}

void ArenaPersonalPusherService::BindChannelHandlers(Belvox::Channel& channel) {
  static const ArenaPusherBattleDefendedParser parser;
  BindToChannel<ArenaBattleDefendedData>(
      "arena-player-defended-event", channel,
      Engine::Bind(this,
                   [this](const ArenaBattleDefendedData& update) { OnBattleDefendedPusherMessage.Raise(update); }),
      parser);
}

}  // namespace Quib
