#pragma once

#include <optional>
#include <string>

namespace Engine {

// any thread
struct Preferences {  // one entry per key; another kind reads as `otherwise`
  static Preferences& Plain();
  static Preferences& Protected();  // AES-GCM under a random key of this installation
  bool Has(const std::string& key) const;
  int32_t GetInt(const std::string& key, int32_t otherwise = 0) const;
  float GetFloat(const std::string& key, float otherwise = 0) const;
  std::optional<std::string> GetText(const std::string& key, std::optional<std::string> otherwise = {}) const;
  void SetInt(const std::string& key, int32_t value);
  void SetFloat(const std::string& key, float value);
  void SetText(const std::string& key, std::optional<std::string> value);  // absent: ignored
  void Remove(const std::string& key);
  void RemoveAll();
  static void Save();  // both, to disk at once; also at the end
};

}  // namespace Engine
