#pragma once

#include <string>
#include <unordered_map>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "framework/Locator/Singleton.h"

namespace Morvent {

// Events identified by names that are set in scenes, so that one control can affect others anywhere.
class UIEventSystem : public Singleton<UIEventSystem> {
 public:
  using UIEventListener = Engine::Callback<void(const std::string& eventType, const Engine::ValueList& evtParams)>;

  void AddEventListener(const std::string& eventType, const UIEventListener& listener) {
    _eventMap[eventType].Add(listener);
  }
  void RemoveEventListener(const std::string& eventType, const UIEventListener& listener) {
    if (auto found = _eventMap.find(eventType); found != _eventMap.end()) found->second.Remove(listener);
  }
  void DispatchEvent(const std::string& eventType, const Engine::ValueList& evtParams) {
    if (auto found = _eventMap.find(eventType); found != _eventMap.end()) found->second.Raise(eventType, evtParams);
  }

 private:
  friend class Singleton<UIEventSystem>;
  UIEventSystem() = default;
  std::unordered_map<std::string, Engine::Event<const std::string&, const Engine::ValueList&>> _eventMap;
};

}  // namespace Morvent
