#pragma once

#include <memory>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "framework/Messaging/DebugListenersStrategy.h"
#include "framework/Messaging/Signal.h"
#include "framework/Messaging/ValueSignalWrapper.h"

namespace Engine {
struct ApplicationPart;
}

namespace Morvent {

// Lets components notify each other without depending on each other. A message is a value of any type, usually a small
// struct. RaiseMessage first calls the listeners of the message's type, then those registered for exactly this value,
// then the global ones, and returns after all of them. The type is the static one: listeners of a base record don't
// receive a derived one. Main thread only.
class MessageRouter {
 public:
  template <class... T>
  using Listener = Engine::Callback<void(const std::type_identity_t<T>&...)>;

  template <class T>
  static void AddListener(const Listener<T>& handler) {
    AddListener(SignalFor<T>(), MakeHandler(handler), typeid(T));
  }
  template <class T>
  static void RemoveListener(const Listener<T>& handler) {
    RemoveListener(SignalFor<T>(), MakeHandler(handler), typeid(T));
  }
  template <class T>
  static void RemoveAllListeners() {
    SignalFor<T>().RemoveAllListeners();
    DebugListeners().Clear();
  }
  template <class T>
  static void RaiseMessage(const T& msg) {
    (void)_sent<T>;
    SignalFor<T>().Dispatch(msg);
    if (_raiseByValue<T>) _raiseByValue<T>(msg);
    if (_globalSignal.HasListeners()) _globalSignal.Dispatch(msg);
  }

  // Listeners that receive only messages equal to `msg`.
  template <class TMessage>
  static void AddListener(const TMessage& msg, const Listener<TMessage>& handler) {
    ValuesFor<TMessage>().AddListener(msg, MakeHandler(handler));
  }
  template <class TMessage>
  static void RemoveListener(const TMessage& msg, const Listener<TMessage>& handler) {
    ValuesFor<TMessage>().RemoveListener(msg, *MakeHandler(handler));
  }
  template <class TMessage>
  static void RemoveAllListeners(const TMessage& msg) {
    ValuesFor<TMessage>().RemoveAllListeners(msg);
  }

  // Messages raised with a parameter are separate: only listeners registered for this value and exactly this parameter
  // type receive them. Reset doesn't remove these listeners.
  template <class TMessage, class TParam>
  static void AddListener(const TMessage& msg, const Listener<TMessage, TParam>& handler) {
    ValuesFor<TMessage, TParam>().AddListener(msg, MakeHandler(handler));
  }
  template <class TMessage, class TParam>
  static void RemoveListener(const TMessage& msg, const Listener<TMessage, TParam>& handler) {
    ValuesFor<TMessage, TParam>().RemoveListener(msg, *MakeHandler(handler));
  }
  template <class TMessage, class TParam>
  static void RemoveAllListeners(const TMessage& msg) {
    ValuesFor<TMessage, TParam>().RemoveAllListeners(msg);
  }
  template <class TMessage, class TParam>
  static void RaiseMessage(const TMessage& msg, const TParam& param) {
    ValuesFor<TMessage, TParam>().Dispatch(msg, param);
  }

  // Global listeners receive every message that is raised without a parameter, as an Any of its type.
  static void AddGlobalListener(const Listener<Engine::Any>& handler) { _globalSignal.AddListener(handler); }
  static void RemoveGlobalListener(const Listener<Engine::Any>& handler) { _globalSignal.RemoveListener(handler); }
  static void RemoveAllGlobalListeners() { _globalSignal.RemoveAllListeners(); }

  // True if any code raises messages of this type, given by name: "EndMatchMessage".
  static bool IsSent(std::string_view type);

  static void Reset();  // removes all listeners except the global ones and those with a parameter
  static const std::vector<DebugListenerItem>* GetCurrentListeners() { return DebugListeners().GetItems(); }

 private:
  struct ResetMessage {};

  // An entry for each message type that is raised anywhere in the code. The list is complete before main begins.
  struct SentType {
    explicit SentType(const std::type_info& type) : Type(type), Next(std::exchange(_sentTypes, this)) {}
    const std::type_info& Type;
    const SentType* Next;
  };
  template <class T>
  static inline const SentType _sent{typeid(T)};
  static const SentType* _sentTypes;

  // One signal per type, created on first use and never destroyed, so that raising a message needs no lookup.
  template <class T>
  static inline Signal<T>* _signal = nullptr;
  template <class T>
  static Signal<T>& SignalFor() {
    static_assert(!std::is_array_v<T>, "Name the type of a text: RaiseMessage<std::string>(…)");
    if (!_signal<T>) [[unlikely]] {
      _signal<T> = new Signal<T>();
      _resets.push_back([] { _signal<T>->RemoveAllListeners(); });
    }
    return *_signal<T>;
  }
  template <class TMessage>
  static inline void (*_raiseByValue)(const TMessage& msg) = nullptr;  // null until a listener is added for a value
  template <class TMessage, class... TParam>
  static ValueSignalWrapper<TMessage, TParam...>& ValuesFor() {
    static ValueSignalWrapper<TMessage, TParam...>* values = nullptr;
    if (!values) {
      values = new ValueSignalWrapper<TMessage, TParam...>();
      if constexpr (sizeof...(TParam) == 0) {
        _raiseByValue<TMessage> = [](const TMessage& msg) { values->Dispatch(msg); };
        _resets.push_back([] { values->Clear(); });
      } else {
        _ends.push_back([] { values->Clear(); });
        LogNewPair(typeid(TMessage), typeid(TParam)...);
      }
    }
    return *values;
  }
  static void LogNewPair(std::type_index message, std::type_index param);

  static void AddListener(BaseSignal& signal, std::shared_ptr<const Handler> handler, std::type_index messageType);
  static void RemoveListener(BaseSignal& signal, std::shared_ptr<const Handler> handler, std::type_index messageType);
  static IDebugListenersStrategy& DebugListeners();

  static Signal<Engine::Any> _globalSignal;
  static std::unique_ptr<IDebugListenersStrategy> _debugListeners;
  static std::vector<void (*)()> _resets, _ends;  // clear the signals, in the order of their first use
  static const Engine::ApplicationPart _part;
};

}  // namespace Morvent
