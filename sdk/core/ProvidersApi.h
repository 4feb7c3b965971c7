#pragma once

#include "engine/core/Any.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Shared.h"

namespace Kestrix {

// Information about the player or the device that rules and messages refer to by name.
struct IAttributesProvider {
  virtual ~IAttributesProvider() = default;
  virtual Engine::Any Get(const std::string& key) = 0;  // empty if unknown
  virtual Engine::ValueMap GetAllAttributes() = 0;
};

struct ProvidersApi {
  // Makes a provider available to all modules. After an earlier call for the same interface, even one without a
  // provider, it is set only with `isOverride`. Returns the reference, which may be empty or be set later.
  template <class T>
  static AtomicReference<T>& SetupProvider(Engine::Ref<T> provider = {}, bool isOverride = false) {
    bool isFirst = !KestrixServiceFactory::ServiceExists<AtomicReference<T>>();
    auto& reference = KestrixServiceFactory::GetService<AtomicReference<T>>();
    if (isFirst || isOverride) reference.Set(std::move(provider));
    return reference;
  }
};

}  // namespace Kestrix
