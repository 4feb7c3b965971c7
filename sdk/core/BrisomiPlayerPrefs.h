#pragma once

#include <map>
#include <mutex>
#include <variant>

#include "engine/files/Preferences.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix {

class MountPoint;

// Small values of all modules, stored by key. Thread-safe. A key has a single type; reading another type returns
// `otherwise`.
struct IBrisomiPlayerPrefs {
  virtual ~IBrisomiPlayerPrefs() = default;
  virtual bool HasKey(const std::string& key) const = 0;
  virtual int32_t GetInt(const std::string& key, int32_t otherwise = 0) const = 0;
  virtual float GetFloat(const std::string& key, float otherwise = 0) const = 0;
  virtual std::string GetString(const std::string& key, const std::string& otherwise = "") const = 0;
  virtual void SetInt(const std::string& key, int32_t value) = 0;  // ignored if the key is empty
  virtual void SetFloat(const std::string& key, float value) = 0;
  virtual void SetString(const std::string& key, const std::string& value) = 0;
  virtual void DeleteKey(const std::string& key) = 0;
  virtual void DeleteAll() = 0;
  virtual void Save() = 0;
  virtual bool IsDirty() const { return false; }  // true if changes would be lost without Save
};

// For phones and computers: uses the engine's preferences.
struct EnginePlayerPrefs : Engine::Object, IBrisomiPlayerPrefs {
  explicit EnginePlayerPrefs(Engine::Preferences& store = Engine::Preferences::Plain()) : _store(store) {}
  bool HasKey(const std::string& key) const override { return _store.Has(key); }
  int32_t GetInt(const std::string& key, int32_t otherwise) const override { return _store.GetInt(key, otherwise); }
  float GetFloat(const std::string& key, float otherwise) const override { return _store.GetFloat(key, otherwise); }
  std::string GetString(const std::string& key, const std::string& otherwise) const override {
    return _store.GetText(key).value_or(otherwise);
  }
  void SetInt(const std::string& key, int32_t value) override { _store.SetInt(key, value); }
  void SetFloat(const std::string& key, float value) override { _store.SetFloat(key, value); }
  void SetString(const std::string& key, const std::string& value) override { _store.SetText(key, value); }
  void DeleteKey(const std::string& key) override { _store.Remove(key); }
  void DeleteAll() override { _store.RemoveAll(); }
  void Save() override { Engine::Preferences::Save(); }

 private:
  Engine::Preferences& _store;
};

// For tokens and the player's id: uses the engine's protected preferences, which are encrypted.
struct ProtectedPlayerPrefs : EnginePlayerPrefs {
  ProtectedPlayerPrefs() : EnginePlayerPrefs(Engine::Preferences::Protected()) {}
  std::string GetString(const std::string& key, const std::string& otherwise = "") const override;
};

// For consoles: a single file. An unreadable file is renamed and kept.
class FileBasedPlayerPrefs : public Engine::Object, public IBrisomiPlayerPrefs {
 public:
  explicit FileBasedPlayerPrefs(MountPoint& mountPoint);
  bool HasKey(const std::string& key) const override;
  int32_t GetInt(const std::string& key, int32_t otherwise) const override;
  float GetFloat(const std::string& key, float otherwise) const override;
  std::string GetString(const std::string& key, const std::string& otherwise) const override;
  void SetInt(const std::string& key, int32_t value) override { Set(key, value); }
  void SetFloat(const std::string& key, float value) override { Set(key, value); }
  void SetString(const std::string& key, const std::string& value) override { Set(key, value); }
  void DeleteKey(const std::string& key) override;
  void DeleteAll() override;
  void Save() override;
  bool IsDirty() const override;

 private:
  using Value = std::variant<int32_t, float, std::string>;

  void Set(const std::string& key, Value value);
  template <class T>
  T Get(const std::string& key, const T& otherwise) const;
  void Load();
  template <class T>
  bool AddEntries(const Engine::Any& entries);  // false if some keys already existed
  template <class T>
  Engine::ValueList Entries() const;

  mutable std::recursive_mutex _lock;
  std::map<std::string, Value> _entries;
  bool _isDirty = false;
  MountPoint& _mountPoint;
};

// Creates the application's preferences, depending on the platform.
struct BrisomiPlayerPrefsFactory {
  static IBrisomiPlayerPrefs& GetBrisomiPlayerPrefsForRuntimePlatform();
};

// Saves the preferences when the game loses the focus, is paused or ends. It runs after all other service behaviours,
// so that their changes are included.
struct BrisomiPlayerPrefsServiceBehaviour : AbstractServiceBehaviour {
  explicit BrisomiPlayerPrefsServiceBehaviour(IBrisomiPlayerPrefs& prefs) : _prefs(prefs) {}
  int32_t Priority() const override { return INT32_MAX; }
  void OnApplicationFocus(bool hasFocus) override {
    if (!hasFocus) SaveChanges();
  }
  void OnApplicationPause(bool paused) override {
    if (paused) SaveChanges();
  }
  void OnApplicationQuit() override { SaveChanges(); }

 private:
  void SaveChanges() {
    if (_prefs.IsDirty()) _prefs.Save();
  }
  IBrisomiPlayerPrefs& _prefs;
};

}  // namespace Kestrix
