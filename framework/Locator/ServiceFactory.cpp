#include "framework/Locator/ServiceFactory.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace Glidan {

ServiceFactory& ServiceFactory::Instance() {
  static ServiceFactory& _instance = *new ServiceFactory();  // never destroyed: other static objects may still use it
  return _instance;
}

bool ServiceFactory::IsEmpty() const { return _singletons.empty() && _transients.empty(); }

Engine::SceneObject& ServiceFactory::CreateSceneObject(const std::type_info& type) {
  return Engine::SceneObject::Create(Engine::FullTypeName(type) + " (singleton)");
}

void ServiceFactory::ThrowCannotMake(const std::type_info& type) {
  std::string name = Engine::FullTypeName(type);
  throw Engine::NotSupportedError(name + " has no default constructor, and no instance is registered.", name);
}

ServiceFactory::Service ServiceFactory::ResolveService(const std::type_info& type, Maker makeItself,
                                                       bool onlyExisting) {
  // Removes the mark however this function ends, so that a failed creation can be tried again.
  struct BeingResolved {
    ServiceFactory& Locator;
    TypeKey Type;
    ~BeingResolved() {
      std::lock_guard lock(Locator._resolveLock);
      std::erase(Locator._typesBeingResolved, Type);
    }
  };
  {
    std::lock_guard lock(_resolveLock);
    if (std::ranges::find(_typesBeingResolved, &type) != _typesBeingResolved.end()) {
      std::string name = Engine::FullTypeName(type);
      throw Engine::ArgumentError("[ServiceFactory] Trying to resolve " + name + " recursively", name);
    }
    _typesBeingResolved.push_back(&type);
  }
  BeingResolved mark{*this, &type};
  if (_isDisposingInstance && !onlyExisting) {
    Engine::Log::Error("Trying to resolve service during dispose without onlyExisting parameter. service type: " +
                       Engine::FullTypeName(type));
  }

  if (auto singleton = _singletons.find(&type); singleton != _singletons.end()) {
    return GetSingletonInstance(type, singleton->second, onlyExisting);
  }
  if (auto transient = _transients.find(&type); transient != _transients.end()) {
    std::erase_if(_ownedTransients, [](const auto& service) { return service->GetLife().use_count() == 1; });
    return transient->second(_ownedTransients);
  }
  _singletons[&type] = makeItself;
  return GetSingletonInstance(type, makeItself, onlyExisting);
}

ServiceFactory::Service ServiceFactory::GetSingletonInstance(const std::type_info& type, Maker make,
                                                             bool onlyExisting) {
  if (const Service* existing = Find(type)) return *existing;
  if (onlyExisting) return {};
  Service service = make(_owned);
  SetSingletonInstance(type, service);
  if (auto* multiScene = dynamic_cast<IMultiSceneSingleton*>(service.Object.Get())) {
    multiScene->HandleNewSceneLoaded();  // lets it prepare itself; the returned routine is dropped
  }
  return service;
}

void ServiceFactory::SetSingletonInstance(const std::type_info& type, Service service) {
  if (_isDisposingInstance) {
    const Engine::Object* instance = service.Object.Get();
    Engine::Log::Error("Registered a singleton during a dispose. Registered type: " +
                       Engine::FullTypeName(instance ? typeid(*instance) : type));
  }
  _singletonInstances[&type] = std::move(service);
}

void ServiceFactory::Reset() {
  const auto services = _singletonInstances;  // copied, since a disposal may add services
  std::vector<std::pair<TypeKey, Service>> kept;
  for (const auto& [type, service] : services) {
    if (!service.Object.WasSet() || service.Object.GetLife()->IsGone()) continue;
    Engine::Object* instance = service.Object.GetLife()->Self;
    if (dynamic_cast<IMultiSceneSingleton*>(instance)) {
      kept.emplace_back(type, service);
    } else if (auto* disposable = dynamic_cast<Morvent::IDisposable*>(instance)) {
      _isDisposingInstance = true;
      Engine::FrameClock::Guard("The disposal of " + Engine::FullTypeName(typeid(*instance)) + " failed",
                                [&] { disposable->Dispose(); });
      _isDisposingInstance = false;
    }
  }

  std::unordered_map<TypeKey, Maker> keptTypes;
  for (const auto& [type, service] : kept) keptTypes[type] = _singletons[type];
  _singletons = std::move(keptTypes);
  _transients.clear();
  _singletonInstances.clear();
  for (auto& [type, service] : kept) SetSingletonInstance(*type, service);
  {
    std::lock_guard lock(_resolveLock);
    _typesBeingResolved.clear();
  }

  for (auto& owned : _owned) {
    if (std::ranges::any_of(kept, [&](const auto& entry) { return entry.second.Object == owned.get(); })) continue;
    owned->GetLife()->Now = Engine::Life::State::Destroyed;
    _removed.push_back(std::move(owned));
  }
  std::erase(_owned, nullptr);
  Engine::RunOnMainThread([] { Instance().DestroyRemoved(); }, true);
}

void ServiceFactory::DestroyRemoved() {
  // The newest first: a destructor may still use the services that the constructor requested, which are older.
  while (!_removed.empty()) {
    auto last = std::move(_removed.back());
    _removed.pop_back();
  }
}

void ServiceFactory::HandleNewSceneLoaded() {
  std::vector<Engine::Ref<Engine::Component>> components;
  for (const auto& [type, service] : _singletonInstances) {
    auto component = service.Object.As<Engine::Component>();
    if (component && component.As<IMultiSceneSingleton>()) components.push_back(component);
  }
  for (const auto& component : components) {
    if (component) component->StartRoutine(component.As<IMultiSceneSingleton>()->HandleNewSceneLoaded());
  }
}

void ServiceFactory::End() {
  ServiceFactory& locator = Instance();
  locator.Reset();
  locator._singletons.clear();
  locator._singletonInstances.clear();
  std::ranges::move(locator._owned, std::back_inserter(locator._removed));
  locator._owned.clear();
  locator.DestroyRemoved();
  locator._ownedTransients.clear();
}

}  // namespace Glidan
