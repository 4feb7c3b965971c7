#pragma once

#include "engine/core/Any.h"

namespace Kestrix {

// Properties that modules add to those that every device reports. Main thread only.
struct DevicePropertiesStorage : Engine::Object {
  void Add(const std::string& key, const std::string& value) { _properties[key] = value; }
  std::optional<std::string> Get(const std::string& key) const {
    auto found = _properties.find(key);
    return found == _properties.end() ? std::nullopt : std::optional(found->second);
  }
  Engine::OrderedMap<std::string, std::string> GetAll() const { return _properties; }
  void Clear() { _properties.clear(); }

 private:
  Engine::OrderedMap<std::string, std::string> _properties;
};

}  // namespace Kestrix
