#include "source/Game/Realtime/AbstractPusherService.h"

#include "engine/files/Crypto.h"
#include "source/Game/Realtime/PusherConnectionControl.h"

namespace Quib {

AbstractPusherService::AbstractPusherService(ClientServices& parent) : IClientSubService(parent), _id(Engine::Uuid()) {}

void AbstractPusherService::SubscribeToChannel(const std::string& channelName) {
  QuibPusher::Instance().SubscribeToChannel(channelName,
                                            Engine::Bind<&AbstractPusherService::OnChannelSubscribeSuccess>(this),
                                            Engine::Bind<&AbstractPusherService::OnChannelSubscribeFail>(this));
  PusherConnectionControl::Instance().AddOnRefreshAction(channelName,
                                                         Engine::Bind<&AbstractPusherService::OnRefresh>(this));
}

void AbstractPusherService::UnsubscribeFromChannel(const std::string& channelName, QuibPusher::NameHandler callback) {
  QuibPusher::Instance().UnsubscribeFromChannel(channelName, std::move(callback));
  EndRefresh(channelName);
}

void AbstractPusherService::OnRefresh(const std::string& channelName) {
  OnConnectionRefresh.Raise(channelName);
  QuibPusher::Instance().SubscribeToChannel(channelName,
                                            Engine::Bind<&AbstractPusherService::OnChannelSubscribeSuccess>(this),
                                            Engine::Bind<&AbstractPusherService::OnChannelSubscribeFail>(this));
}

void AbstractPusherService::OnChannelSubscribeSuccess(Engine::Ref<Belvox::Channel> channel) {
  if (!channel) return OnSubscribeSuccess.Raise("");
  if (!std::exchange(_isUnsubscriptionHeard, true)) {
    channel->OnUnsubscription.Add(Engine::Bind<&AbstractPusherService::OnChannelUnsubscribe>(this));
  }
  BindChannelHandlers(*channel);
  OnSubscribeSuccess.Raise(channel->Name);
}

void AbstractPusherService::OnChannelUnsubscribe(Belvox::Channel& channel) {
  _isUnsubscriptionHeard = false;
  OnUnsubscribe.Raise(channel.Name);
  channel.OnUnsubscription.Remove(Engine::Bind<&AbstractPusherService::OnChannelUnsubscribe>(this));
}

void AbstractPusherService::EndRefresh(const std::string& channelName) {
  PusherConnectionControl::Instance().RemoveRefreshAction(channelName,
                                                          Engine::Bind<&AbstractPusherService::OnRefresh>(this));
}

}  // namespace Quib
