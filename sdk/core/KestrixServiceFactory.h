#pragma once

#include <typeindex>

#include "engine/core/Object.h"

namespace Kestrix {

// The SDK's service locator: returns shared objects by the class or interface under which they are registered.
// Thread-safe.
struct KestrixServiceFactory {
  // Creates an object, registers it under its class and these interfaces, and owns it until the end of the application.
  // Objects are destroyed in reverse order.
  template <class T, class... Interfaces, class... A>
  static T& Make(A&&... arguments) {
    Engine::Owned<T> made = Engine::MakeOwned<T>(std::forward<A>(arguments)...);
    T& object = *made;
    Keep(std::move(made), {typeid(T), typeid(Interfaces)...});
    return object;
  }
  // Registers an object that has another owner; replaces the previous one.
  template <class T>
  static void Register(T& service) {
    File(typeid(T), Engine::ObjectBehind(&service));
  }
  template <class T>
  static void Unregister() {
    File(typeid(T), nullptr);
  }

  // Returns the registered object. If there is none, it is created by the default constructor of T; without such a
  // constructor, this throws MissingError.
  template <class T>
  static T& GetService() {
    Engine::Object* found = nullptr;
    if constexpr (!std::is_abstract_v<T> && std::default_initializable<T>) {
      found = FindOrMake(typeid(T), [] { Make<T>(); });
    } else {
      found = Find(typeid(T));
    }
    if (!found) Engine::ThrowMissing(typeid(T));
    return dynamic_cast<T&>(*found);
  }
  template <class T>
  static Engine::Ref<T> GetServiceIfExists() {
    return dynamic_cast<T*>(Find(typeid(T)));
  }
  template <class T>
  static bool ServiceExists() {
    return Find(typeid(T)) != nullptr;
  }

  static void End();

 private:
  static void Keep(Engine::Owned<Engine::Object> made, std::initializer_list<std::type_index> kinds);
  static void File(std::type_index kind, Engine::Object* service);
  static Engine::Object* Find(std::type_index kind);
  static Engine::Object* FindOrMake(std::type_index kind, void (*make)());
};

}  // namespace Kestrix
