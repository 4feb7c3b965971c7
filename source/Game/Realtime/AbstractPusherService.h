#pragma once

#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// Makes a message of the data of an event. `Version`: the newest form that it can read.
template <class T>
struct PusherMessageParser {
  virtual ~PusherMessageParser() = default;
  virtual int32_t Version() const { return 1; }
  virtual T ParseMessage(const std::string& data) const = 0;  // SerializationError for what it can't read
};

// A service that listens to channels. They are subscribed anew whenever the connection is.
class AbstractPusherService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;

  // By the channel's name.
  Engine::Event<const std::string&> OnSubscribeSuccess, OnSubscribeFail, OnUnsubscribe, OnConnectionRefresh;

  virtual void SubscribeToChannel(const std::string& /*channelName*/) {
    Engine::NotBuilt("AbstractPusherService::SubscribeToChannel");
  }
  void UnsubscribeFromChannel(const std::string& /*channelName*/, QuibPusher::NameHandler /*callback*/) {
    Engine::NotBuilt("AbstractPusherService::UnsubscribeFromChannel");
  }
  virtual std::string GetChannelName(EChannelCategory category, const std::string& id) const {
    return QuibPusher::GetChannelName(category, id);
  }
  virtual bool IsSubscribedToChannel(const std::string& channelName) const {
    return QuibPusher::Instance().IsSubscribedToChannel(channelName);
  }
  bool IsPusherAuthenticating() const { return QuibPusher::Instance().IsPusherAuthenticating(); }

 protected:
  virtual void BindChannelHandlers(Belvox::Channel& channel) = 0;  // each time that it has been subscribed

  void BindToChannel(const std::string& /*eventName*/, Belvox::Channel& /*channel*/,
                     Belvox::EventEmitter::Listener /*callback*/, int32_t /*version*/) {
    Engine::NotBuilt("AbstractPusherService::BindToChannel");
  }
  template <class T>  // the parser lives as long as the program
  void BindToChannel(const std::string& eventName, Belvox::Channel& channel,
                     std::type_identity_t<Engine::Callback<void(const T&)>> callback,
                     const PusherMessageParser<T>& parser) {
    BindToChannel(
        eventName, channel, [callback, &parser](const std::string& data) { callback(parser.ParseMessage(data)); },
        parser.Version());
  }
  void Unbind(Belvox::Channel& /*channel*/, const std::string& /*eventName*/) {
    Engine::NotBuilt("AbstractPusherService::Unbind");
  }
};

}  // namespace Quib
