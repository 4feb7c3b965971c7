#pragma once

#include <vector>

#include "source/Battle/Common/VadovGameplayException.h"

namespace Quib {

// A mistake in a clip or a scene. The command that throws it is skipped without a log line.
struct VadovViewException : Battle::VadovGameplayException {
  using VadovGameplayException::VadovGameplayException;
};
struct AnimatedObjectNotFoundException : VadovViewException {
  using VadovViewException::VadovViewException;
  AnimatedObjectNotFoundException(const std::string& from, const std::string& objectName)
      : VadovViewException("[" + from + "] Could not find IAnimationComponent in scene object " + objectName) {}
};
struct FollowerObjectNotFoundException : VadovViewException {
  using VadovViewException::VadovViewException;
};
struct HelperNotFoundException : VadovViewException {
  using VadovViewException::VadovViewException;
};
struct InvalidCommandArgumentsException : VadovViewException {
  using VadovViewException::VadovViewException;
  InvalidCommandArgumentsException(const std::string& commandName, const std::vector<std::string>& args);
};

// A command that throws it also ends the rest of its text.
struct SceneObjectNotFoundException : Battle::VadovGameplayException {
  using VadovGameplayException::VadovGameplayException;
  SceneObjectNotFoundException(const std::string& from, const std::string& sceneObject)
      : VadovGameplayException("[" + from + "] Could not find scene object " + sceneObject) {}
};

}  // namespace Quib
