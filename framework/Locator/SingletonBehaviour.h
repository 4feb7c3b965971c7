#pragma once

#include <string>

#include "engine/assets/Resources.h"
#include "engine/scene/Component.h"

namespace Morvent {

// A component with a single instance. It gets its own scene object on first use, and again after it was destroyed with
// its scene.
template <class T>
class SingletonBehaviour : public Engine::Component {
 public:
  static T& Instance() {
    if (!_instance) _instance = Engine::SceneObject::Create(Engine::FullTypeName(typeid(T))).template Add<T>();
    return *_instance;
  }

 protected:
  static inline Engine::Ref<T> _instance;
};

void LogMissingSingleton(const char* kind, const std::string& resource);

// A component on the built-in template that has the name of its class. The template itself is used, not a copy, unless
// a component in a scene has set `_instance` to itself.
template <class T>
class SingletonResourceBehaviour : public Engine::Component {
 public:
  static Engine::Ref<T> Instance() {
    if (!_instance) _instance = Engine::Resources::LoadIfThere<T>(Engine::TypeName<T>());
    if (!_instance) LogMissingSingleton("SingletonResourceBehaviour", Engine::TypeName<T>());
    return _instance;
  }

 protected:
  static inline Engine::Ref<T> _instance;
};

// The built-in data asset named like its class.
template <class T>
class SingletonResourceDataAsset : public Engine::DataAsset {
 public:
  static Engine::Ref<T> Instance() {
    if (!_instance) _instance = Engine::Resources::LoadIfThere<T>(Engine::TypeName<T>());
    if (!_instance) LogMissingSingleton("SingletonResourceDataAsset", Engine::TypeName<T>());
    return _instance;
  }

 protected:
  static inline Engine::Ref<T> _instance;
};

}  // namespace Morvent
