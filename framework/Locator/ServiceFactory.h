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

// A service that survives `Reset` and may react to each new scene.
struct IMultiSceneSingleton {
  virtual ~IMultiSceneSingleton() = default;
  virtual Engine::Routine HandleNewSceneLoaded() = 0;
};

// The service locator: returns the game's services by type. A type that isn't registered is created on first use by its
// default constructor; a component gets its own scene object in the active scene.
//
// The locator owns the services that it creates and those passed as `Owned`; callers hold a Ref. A service that has
// been replaced exists until the next `Reset`. Main thread only.
class ServiceFactory {
 public:
  static ServiceFactory& Instance();
  bool IsEmpty() const;  // nothing registered

  template <class TAbstract, class TConcrete = TAbstract>
  void RegisterSingleton() {  // created on first use
    _singletons[&typeid(TAbstract)] = &Make<TAbstract, TConcrete>;
  }
  // Registers an existing service as type T. The returned Ref can be used to register it as another type, too.
  template <class T, class TInstance>
  Engine::Ref<TInstance> RegisterSingleton(Engine::Owned<TInstance> instance) {
    Engine::Ref<TInstance> service = instance.get();
    if (instance) _owned.push_back(std::move(instance));
    RegisterSingleton<T>(Engine::Ref<T>(service));
    return service;
  }
  // Owned by the caller; if empty, `Resolve` returns an empty Ref from now on.
  template <class T>
  void RegisterSingleton(Engine::Ref<T> instance) {
    RegisterSingleton<T>();
    SetSingletonInstance(typeid(T), Service::Of(std::move(instance)));
  }
  template <class TAbstract, class TConcrete>
  void RegisterTransient() {  // a new one for each call, which lives as long as it is referenced
    static_assert(!std::derived_from<TConcrete, Engine::Component>, "A component needs a scene object.");
    _transients[&typeid(TAbstract)] = &Make<TAbstract, TConcrete>;
  }

  // Returns the service. Throws ArgumentError if its creation requests the same type again.
  template <class T>
  Engine::Ref<T> Resolve(bool onlyExisting = false) {
    if (const Service* known = Find(typeid(T))) return known->As<T>();
    return ResolveService(typeid(T), &Make<T, T>, onlyExisting).template As<T>();
  }
  template <class T>
  Engine::Ref<T> SafeResolve(bool onlyExisting = false) {  // empty while `Reset` is disposing of services
    return _isDisposingInstance ? Engine::Ref<T>() : Resolve<T>(onlyExisting);
  }
  template <class T>
  bool HasInstance() const {
    return Find(typeid(T)) != nullptr;
  }

  // Disposes of the services in the order in which they were added and removes all registrations, except those of an
  // IMultiSceneSingleton. References to owned services that were removed are empty from then on. Their memory is freed
  // in the next frame, so a service may call Reset itself.
  void Reset();
  void HandleNewSceneLoaded();  // called by the code that has loaded a scene
  static void End();            // at the end of the application: also removes services that survive Reset

 protected:
  ServiceFactory() = default;

 private:
  struct Service {
    std::shared_ptr<void> Reference;  // a Ref<T>, where T is the registered type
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
  using TypeKey = const std::type_info*;  // the game is a single program, so each type has one address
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
  void DestroyRemoved();

  std::unordered_map<TypeKey, Maker> _singletons, _transients;
  Engine::OrderedMap<TypeKey, Service> _singletonInstances;
  std::vector<TypeKey> _typesBeingResolved;
  std::mutex _resolveLock;  // protects the list above
  bool _isDisposingInstance = false;
  Owner _owned, _ownedTransients, _removed;
};

}  // namespace Glidan
