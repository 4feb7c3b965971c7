#pragma once

#include <type_traits>
#include <utility>

#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace Morvent {

struct SingletonException : Engine::Error {
  SingletonException() : SingletonException(std::exception_ptr()) {}
  explicit SingletonException(const std::string& message, std::exception_ptr inner = {})
      : Error(message, "", std::move(inner)) {}
  explicit SingletonException(std::exception_ptr inner)
      : SingletonException("The singleton can't be created.", std::move(inner)) {}
};

// All singletons end with the application, the newest first.
struct Singletons {
  static void AtEnd(void (*end)());
  static void End();
};

// Holds the single instance of T. T's constructor is private with Singleton<T> as a friend, so that no other instance
// can be created.
template <class T>
class Singleton {
 public:
  static T& Instance() {
    if (!_instance) [[unlikely]]
      Create();
    return *_instance;
  }

 private:
  static void Create() {
    if constexpr (!std::is_default_constructible_v<T> && requires { new T(); }) {
      _instance = new T();
      Singletons::AtEnd([] { delete std::exchange(_instance, nullptr); });
    } else {
      throw SingletonException("A private or protected constructor is missing for '" + Engine::TypeName<T>() + "'.");
    }
  }
  static inline T* _instance = nullptr;
};

}  // namespace Morvent
