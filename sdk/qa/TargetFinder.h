#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace Engine {
struct Label;
struct SceneObject;
}  // namespace Engine

namespace Kestrix::Pandrel {

struct PandrelCommand;

struct Target {
  Engine::Ref<Engine::SceneObject> TargetObject;  // empty if it wasn't found
  Engine::Vector2 Place;                          // in screen coordinates
};

// Finds the objects that a player can see, and the targets of commands.
struct TargetFinder {
  static std::vector<Engine::Label*> Labels();                         // all readable labels
  static std::vector<Engine::Label*> Labels(const std::string& text);  // those with this text, ignoring tags
  // Returns the positions of all labels with this text. If there are none, it returns those of the objects with this
  // name, since some buttons have only a picture.
  static std::vector<Engine::Vector2> Places(const std::string& target);
  static Engine::Vector2 PlaceOf(const std::string& target);  // the first one; throws MissingError if none is visible

  static std::vector<Target> Buttons();  // all objects that receive a tap on their middle

  // Returns the target of a command, given by its tag, its path, or its text and index.
  static Target Find(const PandrelCommand& command);
  static bool IsDisabledAt(Engine::Vector2 place);  // true if a tap there reaches a disabled button
  // Sets the target of the command to the object that receives a tap at this place, by its text if possible. Returns
  // false if nothing reacts to a tap there.
  static bool SetTargetAt(Engine::Vector2 place, PandrelCommand& command);
};

}  // namespace Kestrix::Pandrel
