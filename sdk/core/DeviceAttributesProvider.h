#pragma once

#include "sdk/core/ProvidersApi.h"

namespace Kestrix {

// What rules and messages can ask about the device: "Device:OSName", "Device:NetworkState". No other key has a value.
class DeviceAttributesProvider : public Engine::Object, public IAttributesProvider {
 public:
  Engine::Any Get(const std::string& key) override;
  Engine::ValueMap GetAllAttributes() override;
};

}  // namespace Kestrix
