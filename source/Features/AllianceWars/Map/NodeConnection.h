#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

class Node;

// The line from a node of the war's map to the next one. It shows whether a buff comes that way.
class NodeConnection : public Engine::Component {
 public:
  void SetData(Node& origin, Node& destination);
  const Engine::Ref<Node>& Destination() const { return _destinyNode; }
  void UpdatePositions();
  void SetConnectionColors();
  void SetLineStyleAsBuffed(bool buffed);

 private:
  Engine::Ref<Engine::LineRenderer> _lineRenderer;
  Engine::Ref<Engine::LineRenderer> _edge;  // around it; may be missing
  Engine::Ref<Node> _originNode, _destinyNode;
  DESCRIBED(NodeConnection)
};

}  // namespace Quib
