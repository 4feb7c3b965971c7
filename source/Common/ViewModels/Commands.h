#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/SceneObject.h"

namespace Quib {

// The target of a named command. Its function is in the table of the target's class.
struct CommandTarget {
  Engine::Ref<Engine::Object> Target;
  const Engine::NamedOperation* MethodInfo = nullptr;
};
struct CommandBindingInfo {
  std::string FullName;
  const Engine::NamedOperation* MethodInfo = nullptr;
};

// A list whose items have the commands for the components below them, each in its own view model.
class ICommandCollection {
 public:
  virtual ~ICommandCollection() = default;
  virtual std::optional<CommandTarget> GetCommandBinding(const Engine::SceneObject& clicked,
                                                         std::string_view methodName) = 0;
};

}  // namespace Quib
