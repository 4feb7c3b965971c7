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
  Engine::Ref<Engine::SceneObject> TargetObject;  // none: it isn't there, or nobody can see it
  Engine::Vector2 Place;                          // on the screen
};

// Finds what a player sees: only what lies uncovered, at the place where its camera shows it.
struct TargetFinder {
  static std::vector<Engine::Label*> Labels();                         // all that the player can read
  static std::vector<Engine::Label*> Labels(const std::string& text);  // those that read so, without tags
  // Where to tap the labels that read so. Without such a label: the objects of that name, since some buttons have only
  // a picture.
  static std::vector<Engine::Vector2> Places(const std::string& target);
  static Engine::Vector2 PlaceOf(const std::string& target);  // of the first; MissingError: none can be seen

  static std::vector<Target> Buttons();  // whatever hears a tap on its middle

  // What a command names: by its tag, its path, or what it reads and its number among those.
  static Target Find(const PandrelCommand& command);
  static bool IsDisabledAt(Engine::Vector2 place);  // a tap there reaches a button that takes none
  // Makes the command name the object that a tap there reaches, by its text if it can. False: nothing reacts to a tap
  // there.
  static bool Name(Engine::Vector2 place, PandrelCommand& command);
};

}  // namespace Kestrix::Pandrel
