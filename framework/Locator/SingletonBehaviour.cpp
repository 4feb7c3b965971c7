#include "framework/Locator/SingletonBehaviour.h"

#include "engine/core/Log.h"

namespace Morvent {

void LogMissingSingleton(const char* kind, const std::string& resource) {
  Engine::Log::Error("[" + std::string(kind) + "] Could not find resource called " + resource + "!");
}

}  // namespace Morvent
