#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

class WarNodeStateInfo;

// A node on the war's map, for the code that handles taps. It is found on the object that is tapped.
class IWarNode {
 public:
  virtual ~IWarNode() = default;
  virtual const std::string& Id() const = 0;
  virtual Engine::Vector3 GroundPivotPosition() const = 0;      // where the lines between nodes begin and end
  virtual Engine::Ref<WarNodeStateInfo> NodeState() const = 0;  // null: the shown alliance has no such node
  virtual Engine::SceneObject& SceneObject() const = 0;
  virtual void OnNodeClick() = 0;
};

}  // namespace Quib
