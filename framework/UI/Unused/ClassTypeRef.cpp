#include "framework/UI/Unused/ClassTypeRef.h"

#include "engine/core/Log.h"

namespace Morvent {

DESCRIBE(ClassTypeRef, void, _classRef);

const Engine::Type* ClassTypeRef::Find(std::string_view className) {
  className = className.substr(0, className.find(','));
  if (size_t dot = className.rfind('.'); dot != std::string_view::npos) className.remove_prefix(dot + 1);
  return Engine::Type::Find(className);
}

void ClassTypeRef::HandleLoaded() {
  _type = Find(_classRef);
  if (!_type && !_classRef.empty()) {
    Engine::Log::Warning("'" + _classRef + " was referenced but class type was not found.");
  }
}

}  // namespace Morvent
