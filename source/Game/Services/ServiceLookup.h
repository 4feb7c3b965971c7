#pragma once

#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// Finds the argument for a constructor: an object that the locator has, else a registered service, else an object that
// the locator can create, else null.
struct ServiceLookup {
  const std::type_info* Requester = nullptr;  // the class under construction; null in any other code

  template <class T>
  operator Engine::Ref<T>() const {
    auto& locator = Glidan::ServiceFactory::Instance();
    if (locator.HasInstance<T>()) {  // checked first, because screens look up facades in every frame
      if (auto known = locator.Resolve<T>()) return known;
    }
    const auto is = [](const IClientSubService& service) { return dynamic_cast<const T*>(&service) != nullptr; };
    if (auto service = FindService(typeid(T), is)) return service.template As<T>();
    if constexpr (std::derived_from<T, IClientSubService>) {
      return {};
    } else {
      return locator.Resolve<T>(!std::default_initializable<T>);
    }
  }
  operator ClientServices&() const;

 private:
  // The service that is registered under that type, else the first one that implements it.
  Engine::Ref<IClientSubService> FindService(const std::type_info& key, bool (*is)(const IClientSubService&)) const;
};

// Returns the game's only T: The<BankFacade>()->GetBankById(id). If a service or facade can't exist without a T, its
// constructor takes the T instead.
template <class T>
Engine::Ref<T> The() {
  return ServiceLookup();
}

// Creates a T with all arguments of its constructor, so that no other code repeats them. T must have one constructor,
// which takes only Refs and ClientServices&.
template <class T, class... C>
Engine::Owned<T> MakeWired() {
  static_assert(sizeof...(C) <= 20, "The constructor has a parameter that ServiceLookup can't find.");
  if constexpr (std::constructible_from<T, C...>) {
    return Engine::MakeOwned<T>(C{&typeid(T)}...);
  } else {
    return MakeWired<T, C..., ServiceLookup>();
  }
}

}  // namespace Quib
