#pragma once

#include "engine/assets/Resources.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {

// Build settings of the SDK, which are stored in assets. The build tool fills them through this interface.
struct IConfig {
  virtual ~IConfig() = default;
  virtual std::string Name() const = 0;
  virtual void Load(const std::string& appConfig, const Engine::Any& appConfigJson) = 0;
  virtual bool Validate() const = 0;
};

// Base class of such an asset: "Assets/BuiltIn/Kestrix/CommonConfig.asset" for CommonConfig. Without the file, the
// defaults of the class are used. Main thread only.
template <class T>
struct ConfigAsset : Engine::DataAsset, IConfig {
  static T& GetConfig() {
    Engine::Ref<T> shipped = Engine::Resources::LoadIfThere<T>("Kestrix/" + Engine::TypeName<T>());
    return shipped ? *shipped : KestrixServiceFactory::GetService<T>();
  }
  std::string Name() const override { return Engine::TypeName<T>(); }
  void Load(const std::string&, const Engine::Any&) override {}
  bool Validate() const override { return true; }
};

}  // namespace Kestrix
