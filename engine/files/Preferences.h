#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "engine/core/Any.h"

namespace Engine {

// Values stored on the player's device by key: integers, numbers and texts. Each file has a copy that is read if the
// file is damaged or can't be opened, since a guest's account is stored nowhere else. Thread-safe.
class Preferences {  // one value per key; reading it as another type returns `otherwise`
 public:
  static Preferences& Plain();
  static Preferences& Protected();  // AES-GCM under a random key of this installation
  bool Has(const std::string& key) const;
  int32_t GetInt(const std::string& key, int32_t otherwise = 0) const;
  float GetFloat(const std::string& key, float otherwise = 0) const;
  std::optional<std::string> GetText(const std::string& key, std::optional<std::string> otherwise = {}) const;
  void SetInt(const std::string& key, int32_t value);
  void SetFloat(const std::string& key, float value);
  void SetText(const std::string& key, std::optional<std::string> value);  // an absent value is ignored
  void Remove(const std::string& key);
  void RemoveAll();
  // Writes both files immediately; a pause and the end of the application do this, too. A failure is logged, and the
  // next call tries again.
  static void Save();

  // Loads the values saved in that folder and forgets all others. "": nothing is written to disk.
  static void Open(const std::string& folder);

 private:
  explicit Preferences(bool isProtected) : _isProtected(isProtected) {}
  template <class T>
  std::optional<T> Get(const std::string& key) const;
  void Set(const std::string& key, Any value);
  void Load(const std::string& folder);
  void ReadFile(const std::string& path);
  void WriteFile();

  const bool _isProtected;
  mutable std::mutex _lock;
  std::map<std::string, Any> _entries;
  std::string _path;
  bool _isChanged = false;
};

}  // namespace Engine
