#pragma once

#include <memory>
#include <mutex>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "framework/Locator/IDisposable.h"

namespace Glidan {

// A service that survives `Reset` and may want to do something after each new scene.
struct IMultiSceneSingleton {
  virtual ~IMultiSceneSingleton() = default;
  virtual Engine::Routine HandleNewSceneLoaded() = 0;
};

// The game's services by type. One that nobody has registered is made when it is first asked for, by its constructor
// without arguments; a component gets a scene object of its own in the active scene.
//
// The locator owns what it makes and what it is given as `Owned`; callers hold a Ref. A service replaced by another
// stays until the next `Reset`. Main thread only.
class ServiceFactory {
 public:
  static ServiceFactory& Instance();
  bool IsEmpty() const;  // nothing registered

  template <class TAbstract, class TConcrete = TAbstract>
  void RegisterSingleton() {  // made when first asked for
    _singletons[&typeid(TAbstract)] = &Make<TAbstract, TConcrete>;
  }
  // Registers a ready service under the type that the caller names. The result serves to register it under a second
  // type.
  template <class T, class TInstance>
  Engine::Ref<TInstance> RegisterSingleton(Engine::Owned<TInstance> instance) {
    Engine::Ref<TInstance> service = instance.get();
    if (instance) _owned.push_back(std::move(instance));
    RegisterSingleton<T>(Engine::Ref<T>(service));
    return service;
  }
  template <class T>
  void RegisterSingleton(Engine::Ref<T> instance) {  // owned elsewhere; none: `Resolve` gives none from now on
    RegisterSingleton<T>();
    SetSingletonInstance(typeid(T), Service::Of(std::move(instance)));
  }
  template <class TAbstract, class TConcrete>
  void RegisterTransient() {  // a new service each time, which lives as long as anybody knows it
    static_assert(!std::derived_from<TConcrete, Engine::Component>, "A component needs a scene object.");
    _transients[&typeid(TAbstract)] = &Make<TAbstract, TConcrete>;
  }

  // ArgumentError when the type is asked for while it is being made.
  template <class T>
  Engine::Ref<T> Resolve(bool onlyExisting = false) {
    if (const Service* known = Find(typeid(T))) return known->As<T>();
    return ResolveService(typeid(T), &Make<T, T>, onlyExisting).template As<T>();
  }
  template <class T>
  Engine::Ref<T> SafeResolve(bool onlyExisting = false) {  // none while `Reset` disposes of a service
    return _isDisposingInstance ? Engine::Ref<T>() : Resolve<T>(onlyExisting);
  }
  template <class T>
  bool HasInstance() const {
    return Find(typeid(T)) != nullptr;
  }

  // Disposes of the services in the order in which they came and forgets all registrations. What the locator owns reads
  // as missing from then on; its memory goes at the next frame, so a service may ask for the reset itself.
  void Reset();
  void HandleNewSceneLoaded();  // for whoever has loaded a scene
  static void End();            // with the application: the kept services go too

 protected:
  ServiceFactory() = default;

 private:
  struct Service {
    std::shared_ptr<void> Reference;  // its Ref<T>, T being the type under which it stands
    Engine::Ref<Engine::Object> Object;

    template <class T>
    static Service Of(Engine::Ref<T> service) {
      Engine::Object* object = service ? Engine::ObjectBehind(service.Get()) : nullptr;
      return {std::make_shared<Engine::Ref<T>>(std::move(service)), object};
    }
    template <class T>
    Engine::Ref<T> As() const {
      return Reference ? *static_cast<Engine::Ref<T>*>(Reference.get()) : Engine::Ref<T>();
    }
  };
  using TypeKey = const std::type_info*;  // the game is one program: a type has one address
  using Owner = std::vector<Engine::Owned<Engine::Object>>;
  using Maker = Service (*)(Owner& owner);

  template <class TAbstract, class TConcrete>
  static Service Make([[maybe_unused]] Owner& owner) {
    if constexpr (std::derived_from<TConcrete, Engine::Component>) {
      return Service::Of<TAbstract>(CreateSceneObject(typeid(TAbstract)).template Add<TConcrete>());
    } else if constexpr (std::default_initializable<TConcrete>) {
      static_assert(std::derived_from<TConcrete, Engine::Object>, "A service derives from Engine::Object.");
      auto made = Engine::MakeOwned<TConcrete>();
      auto service = Service::Of<TAbstract>(made.get());
      owner.push_back(std::move(made));
      return service;
    } else {
      ThrowCannotMake(typeid(TConcrete));
    }
  }
  static Engine::SceneObject& CreateSceneObject(const std::type_info& type);
  [[noreturn]] static void ThrowCannotMake(const std::type_info& type);

  const Service* Find(const std::type_info& type) const {
    auto found = _singletonInstances.find(&type);
    return found == _singletonInstances.end() ? nullptr : &found->second;
  }
  Service ResolveService(const std::type_info& type, Maker makeItself, bool onlyExisting);
  Service GetSingletonInstance(const std::type_info& type, Maker make, bool onlyExisting);
  void SetSingletonInstance(const std::type_info& type, Service service);
  void BuryDeparted();

  std::unordered_map<TypeKey, Maker> _singletons, _transients;
  Engine::OrderedMap<TypeKey, Service> _singletonInstances;
  std::vector<TypeKey> _typesBeingResolved;
  std::mutex _resolveLock;  // of the list above
  bool _isDisposingInstance = false;
  Owner _owned, _ownedTransients, _departed;
};

}  // namespace Glidan
