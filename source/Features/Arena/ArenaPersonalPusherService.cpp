#include "source/Features/Arena/ArenaPersonalPusherService.h"

#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using Service = ArenaPersonalPusherService;

static const ClientServices::Entry<Service> _entry(38);

void Service::Initialize() {
  Status = EStatus::Ready;
  QuibPusher::Instance().OnPusherStarted.Add(Engine::Bind<&Service::SubscribeToPersonalChannel>(this));
}

void Service::Dispose() {
  QuibPusher::Instance().OnPusherStarted.Remove(Engine::Bind<&Service::SubscribeToPersonalChannel>(this));
  AbstractPusherService::Dispose();
}

void Service::SubscribeToPersonalChannel() {
  SubscribeToChannel(GetChannelName(EChannelCategory::Personal, AccountSystem::Instance().Owner()));
}

void Service::BindChannelHandlers(Belvox::Channel& channel) {
  static const ArenaPusherBattleDefendedParser parser;
  BindToChannel<ArenaBattleDefendedData>(
      "arena-player-defended-event", channel,
      Engine::Bind(this, [this](const ArenaBattleDefendedData& news) { OnBattleDefendedPusherMessage.Raise(news); }),
      parser);
}

}  // namespace Quib
