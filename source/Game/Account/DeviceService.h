#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "engine/core/Type.h"
#include "framework/Locator/IDisposable.h"

namespace Quib {

ENUM(DeviceType, Android = 0, iOS = 1, Unknown = 2);

struct DeviceData {
  Quib::DeviceType DeviceType = Quib::DeviceType::Android;
  std::string DeviceVendorId, DeviceUniqueIdentifier;
  bool AdvertisingTrackingEnabled = false;
  std::string AdvertisingId, HalvorToken;  // HalvorToken: by which the publisher's analytics know the device
};

// What the server is told of the device at each login.
class DeviceService : public Engine::Object, public Morvent::IDisposable {
 public:
  const DeviceData* DeviceInfo() const { Engine::NotBuilt("DeviceService::DeviceInfo"); }  // null: not gathered yet
  bool Initialized() const { Engine::NotBuilt("DeviceService::Initialized"); }
  void ReInitialize() { Engine::NotBuilt("DeviceService::ReInitialize"); }
  void Dispose() override { OnDeviceInformationInitialized.Clear(); }

  Engine::Event<const DeviceData&> OnDeviceInformationInitialized;
};

}  // namespace Quib
