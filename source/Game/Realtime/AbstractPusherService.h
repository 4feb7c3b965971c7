#pragma once

#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// Turns the data of an event into a message. `Version`: the newest format that it can read.
template <class T>
struct PusherMessageParser {
  virtual ~PusherMessageParser() = default;
  virtual int32_t Version() const { return 1; }
  // Throws if it can't read the data. The listener isn't called then.
  virtual T ParseMessage(const std::string& data) const = 0;
};

// A service that listens to channels. It subscribes to them again after each reconnection. If the server refuses a
// channel, the service tries again after growing pauses, until it leaves the channel.
class AbstractPusherService : public IClientSubService {
 public:
  explicit AbstractPusherService(ClientServices& parent);

  // The argument is the channel's name.
  Engine::Event<const std::string&> OnSubscribeSuccess, OnSubscribeFail, OnUnsubscribe, OnConnectionRefresh;

  virtual void SubscribeToChannel(const std::string& channelName);
  void UnsubscribeFromChannel(const std::string& channelName, QuibPusher::NameHandler callback);
  virtual std::string GetChannelName(EChannelCategory category, const std::string& id) const {
    return QuibPusher::GetChannelName(category, id);
  }
  virtual bool IsSubscribedToChannel(const std::string& channelName) const {
    return QuibPusher::Instance().IsSubscribedToChannel(channelName);
  }
  bool IsPusherAuthenticating() const { return QuibPusher::Instance().IsPusherAuthenticating(); }

 protected:
  virtual void OnRefresh(const std::string& channelName);
  virtual void OnChannelSubscribeSuccess(Engine::Ref<Belvox::Channel> channel);
  virtual void OnChannelUnsubscribe(Belvox::Channel& channel);
  virtual void BindChannelHandlers(Belvox::Channel& channel) = 0;  // called after each subscription

  void BindToChannel(const std::string& eventName, Belvox::Channel& channel, Belvox::EventEmitter::Listener callback,
                     int32_t version) {
    channel.Bind(eventName, std::move(callback), _id, version);
  }
  template <class T>  // the parser must live as long as the program
  void BindToChannel(const std::string& eventName, Belvox::Channel& channel,
                     std::type_identity_t<Engine::Callback<void(const T&)>> callback,
                     const PusherMessageParser<T>& parser) {
    BindToChannel(
        eventName, channel, [callback, &parser](const std::string& data) { callback(parser.ParseMessage(data)); },
        parser.Version());
  }
  template <class T>  // for one listener on several channels
  void BindToChannel(const std::string& eventName, Belvox::Channel& channel,
                     std::type_identity_t<Engine::Callback<void(Belvox::Channel&, const T&)>> callback,
                     const PusherMessageParser<T>& parser) {
    BindToChannel(
        eventName, channel,
        [callback, from = Engine::Ref(channel), &parser](const std::string& data) {
          if (from) callback(*from, parser.ParseMessage(data));
        },
        parser.Version());
  }
  void Unbind(Belvox::Channel& channel, const std::string& eventName) { channel.Unbind(eventName, _id); }
  void EndRefresh(const std::string& channelName);  // stops resubscribing after reconnections

 private:
  struct WantedChannel {
    FibonacciBackoff Pause;  // before the next attempt
    Engine::RoutineHandle Waiting;
  };

  void Subscribe(const std::string& channelName);
  void OnChannelSubscribeFail(const std::string& channelName);
  Engine::Routine SubscribeLater(std::string channelName);
  void EndPauses(const std::string& channelName);  // the next pauses begin short again

  const std::string _id;                                 // identifies this listener on its channels
  bool _hasUnsubscriptionListener = false;               // the listener is added to one channel at a time
  std::map<std::string, WantedChannel> _wantedChannels;  // by channel, until it is left
};

}  // namespace Quib
