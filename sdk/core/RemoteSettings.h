#pragma once

#include <limits>

#include "engine/core/Type.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Shared.h"

namespace Kestrix {

struct RemoteSetting;

// The settings of a module that the publisher can change remotely: a table of RemoteValues. They are stored, so that
// the next start has them before any download.
struct RemoteSettings : Engine::Object {
  explicit RemoteSettings(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>())
      : Prefs(prefs) {}
  virtual void ClearCachedValues();  // deletes the stored values, but not the current ones
  virtual void LoadCachedValues();
  virtual void StoreValues();  // the caller has to save the preferences
  virtual void ProcessRemoteConfig(const Engine::Any& document);

  IBrisomiPlayerPrefs& Prefs;

 private:
  friend struct RemoteSetting;
  std::vector<RemoteSetting*> _settings;
};

// An entry of the table, without its type.
struct RemoteSetting {
  RemoteSetting(RemoteSettings* owner, std::string path, std::string key);
  RemoteSetting(const RemoteSetting&) = delete;
  virtual ~RemoteSetting() = default;
  virtual void Load(const IBrisomiPlayerPrefs& prefs) = 0;
  virtual void Store(IBrisomiPlayerPrefs& prefs) const = 0;
  virtual void SetWithinLimits(const Engine::Any& value) = 0;

  const std::string Path;  // in the document: "heartbeat/interval"
  const std::string Key;   // key in the preferences
};

struct Limits {
  double AtLeast = -std::numeric_limits<double>::infinity();
  double AtMost = std::numeric_limits<double>::infinity();
  double Above = -std::numeric_limits<double>::infinity();
};

// A setting with its default value, which also replaces remote values outside the limits. T is an integer, a float, a
// flag or a text. Thread-safe.
template <class T>
class RemoteValue : RemoteSetting {
 public:
  RemoteValue(RemoteSettings* owner, T otherwise, std::string path, std::string key, Limits limits = {})
      : RemoteSetting(owner, std::move(path), std::move(key)), _default(otherwise), _limits(limits), _value(otherwise) {
    Load(owner->Prefs);
  }
  T Get() const { return _value.Get(); }
  operator T() const { return Get(); }
  void Set(T value) { _value.Set(std::move(value)); }

 private:
  void Load(const IBrisomiPlayerPrefs& prefs) override;
  void Store(IBrisomiPlayerPrefs& prefs) const override;
  void SetWithinLimits(const Engine::Any& value) override;

  const T _default;
  const Limits _limits;
  Shared<T> _value;
};

extern template class RemoteValue<int32_t>;
extern template class RemoteValue<float>;
extern template class RemoteValue<bool>;
extern template class RemoteValue<std::string>;

}  // namespace Kestrix
