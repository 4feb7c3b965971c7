#pragma once

#include <vector>

#include "source/Battle/Common/VadovGameplayException.h"

namespace Quib {

// What clips and scenes have wrong. A command that fails so is left out, without a word.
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

// Ends the whole text of commands.
struct SceneObjectNotFoundException : Battle::VadovGameplayException {
  using VadovGameplayException::VadovGameplayException;
  SceneObjectNotFoundException(const std::string& from, const std::string& sceneObject)
      : VadovGameplayException("[" + from + "] Could not find scene object " + sceneObject) {}
};

}  // namespace Quib
