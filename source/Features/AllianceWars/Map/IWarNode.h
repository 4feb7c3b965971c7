#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

class WarNodeStateInfo;

// What others use of a node on the war's map. Whoever is tapped has it on his object.
class IWarNode {
 public:
  virtual ~IWarNode() = default;
  virtual const std::string& Id() const = 0;
  virtual Engine::Vector3 GroundPivotPosition() const = 0;      // where its lines begin and end
  virtual Engine::Ref<WarNodeStateInfo> NodeState() const = 0;  // none: the alliance that is shown has no such node
  virtual Engine::SceneObject& SceneObject() const = 0;
  virtual void OnNodeClick() = 0;
};

}  // namespace Quib
