#pragma once

#include "sdk/core/ProvidersApi.h"

namespace Kestrix {

// What rules and messages can ask about the device: "Device:OSName", "Device:NetworkState", and Engine::Device's facts
// by their names. Folders and the command line are left out, since the publisher's services get all of it. Only
// "Device:NetworkState" and "Device:NetworkType" are followed; the rest is as it was at the start.
class DeviceAttributesProvider : public Engine::Object, public IAttributesProvider {
 public:
  DeviceAttributesProvider();
  Engine::Any Get(const std::string& key) override;
  Engine::ValueMap GetAllAttributes() override { return _attributes; }

 private:
  Engine::ValueMap _attributes;
};

}  // namespace Kestrix
