#pragma once

#include "sdk/core/ProvidersApi.h"

namespace Kestrix {

// Provides information about the device to rules and messages: "Device:OSName", "Device:NetworkState", and the members
// of Engine::Device by name. Folders and the command line are excluded, since all values are sent to the publisher's
// services. Only "Device:NetworkState" and "Device:NetworkType" are updated; the other values are those at the start.
class DeviceAttributesProvider : public Engine::Object, public IAttributesProvider {
 public:
  DeviceAttributesProvider();
  Engine::Any Get(const std::string& key) override;
  Engine::ValueMap GetAllAttributes() override { return _attributes; }

 private:
  Engine::ValueMap _attributes;
};

}  // namespace Kestrix
