#pragma once

#include <optional>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "framework/Locator/IDisposable.h"

namespace Quib {

ENUM(DeviceType, Android = 0, iOS = 1, Unknown = 2);

struct DeviceData {
  Quib::DeviceType DeviceType = Quib::DeviceType::Android;
  std::string DeviceVendorId, DeviceUniqueIdentifier;
  bool AdvertisingTrackingEnabled = false;
  std::string AdvertisingId, HalvorToken;  // HalvorToken: by which the publisher's analytics know the device

  std::string ToString() const;  // without that token
};

// The data about the device that the server gets at each login. The platform's data comes first; the token for
// analytics may take some time.
class DeviceService : public Engine::Object, public Morvent::IDisposable {
 public:
  DeviceService() { Initialize(); }
  void Initialize();
  void ReInitialize() { Initialize(); }
  void Dispose() override;

  const DeviceData* DeviceInfo() const { return _deviceInfo ? &*_deviceInfo : nullptr; }  // null: not gathered yet
  // True once all data is complete and the listeners were notified, or if nothing more is expected soon: the platform
  // gives no ids, or the analytics have failed. If the token arrives later, the AnalyticsService sends it to the
  // server.
  bool Initialized() const;

  Engine::Event<const DeviceData&> OnDeviceInformationInitialized;

 private:
  void HandleAdvertisingIdentifierInitialized(Engine::Any response);
  void SetDeviceHalvorToken(const std::string& token);
  void DeviceInformationInitialized();

  std::optional<DeviceData> _deviceInfo;
  bool _isInitialized = false;
};

}  // namespace Quib
