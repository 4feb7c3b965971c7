#pragma once

#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// Gives a constructor what it asks for: what the locator has, else a service of the registry, else what the locator can
// make, else nothing.
struct Collaborator {
  const std::type_info* Constructed = nullptr;  // whose constructor asks; none: it's code that runs later

  template <class T>
  operator Engine::Ref<T>() const {
    auto& locator = Glidan::ServiceFactory::Instance();
    if (locator.HasInstance<T>()) {  // first: screens ask for facades in each frame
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
  // Known by that type, else the first that has it as an interface.
  Engine::Ref<IClientSubService> FindService(const std::type_info& key, bool (*is)(const IClientSubService&)) const;
};

// The game's one T: The<BankFacade>()->GetBankById(id). What a service or facade can't be made without stands in its
// constructor instead.
template <class T>
Engine::Ref<T> The() {
  return Collaborator();
}

// A T with all that its constructor names: nobody else repeats it. A T has one constructor, which takes Refs.
template <class T, class... C>
Engine::Owned<T> MakeWired() {
  static_assert(sizeof...(C) <= 20, "The constructor asks for something that a Collaborator can't give.");
  if constexpr (std::constructible_from<T, C...>) {
    return Engine::MakeOwned<T>(C{&typeid(T)}...);
  } else {
    return MakeWired<T, C..., Collaborator>();
  }
}

}  // namespace Quib
