#include "sdk/core/RemoteSettings.h"

#include "engine/core/Error.h"

namespace Kestrix {

void RemoteSettings::ClearCachedValues() {
  for (RemoteSetting* setting : _settings) Prefs.DeleteKey(setting->Key);
}
void RemoteSettings::LoadCachedValues() {
  for (RemoteSetting* setting : _settings) setting->Load(Prefs);
}
void RemoteSettings::StoreValues() {
  for (const RemoteSetting* setting : _settings) setting->Store(Prefs);
}

static Engine::Any Find(Engine::Any node, std::string_view path) {
  while (!path.empty()) {
    size_t end = std::min(path.find('/'), path.size());
    node = node[path.substr(0, end)];
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return node;
}

// A setting that is missing or invalid in the document keeps its value.
void RemoteSettings::ProcessRemoteConfig(const Engine::Any& document) {
  for (RemoteSetting* setting : _settings) {
    Engine::Any value = Find(document, setting->Path);
    if (value.IsNone()) continue;
    try {
      setting->SetWithinLimits(value);
    } catch (const Engine::InvalidCastError&) {}  // an invalid value is ignored
  }
}

RemoteSetting::RemoteSetting(RemoteSettings* owner, std::string path, std::string key)
    : Path(std::move(path)), Key(std::move(key)) {
  owner->_settings.push_back(this);
}

template <class T>
void RemoteValue<T>::SetWithinLimits(const Engine::Any& data) {
  T value = Engine::FromAny<T>(data);
  if constexpr (!std::same_as<T, std::string>) {
    if (!(value >= _limits.AtLeast && value <= _limits.AtMost && value > _limits.Above)) value = _default;
  }
  Set(value);
}

// Flags are stored as "true" and "false".
template <class T>
void RemoteValue<T>::Load(const IBrisomiPlayerPrefs& prefs) {
  if (!prefs.HasKey(Key)) {
    Set(_default);
  } else if constexpr (std::same_as<T, int32_t>) {
    SetWithinLimits(prefs.GetInt(Key, _default));
  } else if constexpr (std::same_as<T, float>) {
    SetWithinLimits(prefs.GetFloat(Key, _default));
  } else if constexpr (std::same_as<T, bool>) {
    Set(prefs.GetString(Key) == "true");
  } else {
    Set(prefs.GetString(Key));
  }
}

template <class T>
void RemoteValue<T>::Store(IBrisomiPlayerPrefs& prefs) const {
  if constexpr (std::same_as<T, int32_t>) {
    prefs.SetInt(Key, Get());
  } else if constexpr (std::same_as<T, float>) {
    prefs.SetFloat(Key, Get());
  } else if constexpr (std::same_as<T, bool>) {
    prefs.SetString(Key, Get() ? "true" : "false");
  } else if (Get().empty()) {
    prefs.DeleteKey(Key);
  } else {
    prefs.SetString(Key, Get());
  }
}

template class RemoteValue<int32_t>;
template class RemoteValue<float>;
template class RemoteValue<bool>;
template class RemoteValue<std::string>;

}  // namespace Kestrix
