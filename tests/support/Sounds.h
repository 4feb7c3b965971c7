#pragma once

#include <string>

#include "engine/assets/Resources.h"
#include "engine/audio/Audio.h"

// Adds a sound group to the scene. Variations: R"({ "name": "soft", "SoundVariation": {}, … })"; without them the group
// has a single one, which lasts a second.
inline Engine::SceneObject& AddSoundGroup(const std::string& name, const std::string& settings = "{}",
                                          std::string variations = "") {
  if (variations.empty()) {
    variations = R"({ "name": "a", "SoundVariation": {}, "AudioSource": { "Clip": { "Length": 1 } } })";
  }
  auto group = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "name": ")" + name +
                                                            R"(", "SoundGroup": )" + settings + R"(, "children": [)" +
                                                            variations + "] }");
  return Engine::Copy(group);
}
