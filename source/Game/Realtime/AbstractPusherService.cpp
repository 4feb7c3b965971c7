#include "source/Game/Realtime/AbstractPusherService.h"

#include "engine/files/Crypto.h"
#include "source/Game/Realtime/PusherConnectionControl.h"

namespace Quib {

AbstractPusherService::AbstractPusherService(ClientServices& parent) : IClientSubService(parent), _id(Engine::Uuid()) {}

void AbstractPusherService::SubscribeToChannel(const std::string& channelName) {
  _wantedChannels.try_emplace(channelName);
  Subscribe(channelName);
  PusherConnectionControl::Instance().AddOnRefreshAction(channelName,
                                                         Engine::Bind<&AbstractPusherService::OnRefresh>(this));
}

void AbstractPusherService::UnsubscribeFromChannel(const std::string& channelName, QuibPusher::NameHandler callback) {
  QuibPusher::Instance().UnsubscribeFromChannel(channelName, std::move(callback));
  EndRefresh(channelName);
}

void AbstractPusherService::OnRefresh(const std::string& channelName) {
  OnConnectionRefresh.Raise(channelName);
  EndPauses(channelName);
  Subscribe(channelName);
}

void AbstractPusherService::Subscribe(const std::string& channelName) {
  QuibPusher::Instance().SubscribeToChannel(channelName,
                                            Engine::Bind<&AbstractPusherService::OnChannelSubscribeSuccess>(this),
                                            Engine::Bind<&AbstractPusherService::OnChannelSubscribeFail>(this));
}

void AbstractPusherService::OnChannelSubscribeFail(const std::string& channelName) {
  const auto wanted = _wantedChannels.find(channelName);
  if (wanted != _wantedChannels.end() && !wanted->second.Waiting.IsRunning()) {
    wanted->second.Waiting = Engine::Routines::Start(SubscribeLater(channelName));
  }
  OnSubscribeFail.Raise(channelName);
}

Engine::Routine AbstractPusherService::SubscribeLater(std::string channelName) {
  FibonacciBackoff& pause = _wantedChannels[channelName].Pause;
  pause.SetMaximumWaitingTime(60);  // seconds
  const float wait = pause.CurrentWaitingTime();
  pause.IncrementWaitingTime();
  co_await Engine::RealSeconds(wait);
  const bool isConnected =
      QuibPusher::Instance().IsConnected() && !PusherConnectionControl::Instance().IsRefreshingPusher();
  if (isConnected) Subscribe(channelName);  // otherwise the next connection subscribes
}

void AbstractPusherService::EndPauses(const std::string& channelName) {
  const auto wanted = _wantedChannels.find(channelName);
  if (wanted != _wantedChannels.end()) Engine::Routines::Stop(std::exchange(wanted->second, {}).Waiting);
}

void AbstractPusherService::OnChannelSubscribeSuccess(Engine::Ref<Belvox::Channel> channel) {
  if (!channel) return OnSubscribeSuccess.Raise("");
  EndPauses(channel->Name);
  if (!std::exchange(_hasUnsubscriptionListener, true)) {
    channel->OnUnsubscription.Add(Engine::Bind<&AbstractPusherService::OnChannelUnsubscribe>(this));
  }
  BindChannelHandlers(*channel);
  OnSubscribeSuccess.Raise(channel->Name);
}

void AbstractPusherService::OnChannelUnsubscribe(Belvox::Channel& channel) {
  _hasUnsubscriptionListener = false;
  OnUnsubscribe.Raise(channel.Name);
  channel.OnUnsubscription.Remove(Engine::Bind<&AbstractPusherService::OnChannelUnsubscribe>(this));
}

void AbstractPusherService::EndRefresh(const std::string& channelName) {
  EndPauses(channelName);
  _wantedChannels.erase(channelName);
  PusherConnectionControl::Instance().RemoveRefreshAction(channelName,
                                                          Engine::Bind<&AbstractPusherService::OnRefresh>(this));
}

}  // namespace Quib
