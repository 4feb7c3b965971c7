#pragma once

#include "engine/core/Any.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Shared.h"

namespace Kestrix {

// Facts about the player that rules and messages ask for by name.
struct IAttributesProvider {
  virtual ~IAttributesProvider() = default;
  virtual Engine::Any Get(const std::string& key) = 0;  // none: not known
  virtual Engine::ValueMap GetAllAttributes() = 0;
};

struct ProvidersApi {
  // Publishes a provider to all modules; if anybody has called this for its interface before, only with `isOverride`.
  // Without a provider: the reference alone, which may be empty or filled later.
  template <class T>
  static AtomicReference<T>& SetupProvider(Engine::Ref<T> provider = {}, bool isOverride = false) {
    bool isFirst = !KestrixServiceFactory::ServiceExists<AtomicReference<T>>();
    auto& reference = KestrixServiceFactory::GetService<AtomicReference<T>>();
    if (isFirst || isOverride) reference.Set(std::move(provider));
    return reference;
  }
};

}  // namespace Kestrix
