#pragma once

#include "engine/core/Callback.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/Shared.h"

namespace Kestrix {

// A value with change notifications. Any thread may read it. Listeners are called after the new value has been set.
template <class T>
class ObservableValue {
 public:
  ObservableValue(T value = T()) : _value(std::move(value)) {}
  // For a text that is kept across restarts; an empty one is deleted.
  ObservableValue(IBrisomiPlayerPrefs& prefs, std::string key)
    requires std::same_as<T, std::string>
      : _value(prefs.GetString(key)), _prefs(&prefs), _key(std::move(key)) {}

  T Get() const { return _value.Get(); }
  void Set(const T& value) {  // notifies even if the value is unchanged
    _value.Set(value);
    if constexpr (std::same_as<T, std::string>) Store(value);
    _changed.Raise(value);
  }
  Engine::Event<const T&>& Changed() { return _changed; }

 private:
  void Store(const std::string& value) {
    if (!_prefs) return;
    if (value.empty()) {
      _prefs->DeleteKey(_key);
    } else {
      _prefs->SetString(_key, value);
    }
    _prefs->Save();
  }

  Shared<T> _value;
  Engine::Event<const T&> _changed;
  IBrisomiPlayerPrefs* _prefs = nullptr;
  std::string _key;
};

}  // namespace Kestrix
