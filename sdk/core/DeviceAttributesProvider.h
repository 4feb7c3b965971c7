#pragma once

#include "sdk/core/ProvidersApi.h"

namespace Kestrix {

// What rules and messages can ask about the device: "Device:OSName", "Device:NetworkState", and
// Engine::Device's facts by their names, but for folders and the command line: all go to the publisher's services. All
// but the network is as it was at the start. No other key has a value.
class DeviceAttributesProvider : public Engine::Object, public IAttributesProvider {
 public:
  DeviceAttributesProvider();
  Engine::Any Get(const std::string& key) override;
  Engine::ValueMap GetAllAttributes() override { return _attributes; }

 private:
  Engine::ValueMap _attributes;
};

}  // namespace Kestrix
