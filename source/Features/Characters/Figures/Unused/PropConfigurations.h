#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

// The prop that belongs to a character's template, for the tools that make templates.
class EditorPropConfiguration : public Engine::DataAsset {
 public:
  Engine::Ref<Engine::SceneObject> PropReference;
  DESCRIBED(EditorPropConfiguration)
};

// The same prop, stored on the template itself.
class RuntimePropConfiguration : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> PropReference;
  DESCRIBED(RuntimePropConfiguration)
};

}  // namespace Quib
