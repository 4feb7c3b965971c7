#pragma once

#include <string>

#include "engine/assets/Resources.h"
#include "engine/scene/Component.h"

namespace Morvent {

// A component of which one is enough: it gets an object of its own when it is first asked for, and again after that one
// went with its scene.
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

// A component that stands on the built-in template named like its class. That one is used as it is, not copied, unless
// a component in a scene has put itself into `_instance`.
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
