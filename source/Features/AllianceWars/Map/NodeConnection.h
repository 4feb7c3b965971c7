#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

class Node;

// The line between two nodes of the war's map. Its colour shows whether a buff passes through it.
class NodeConnection : public Engine::Component {
 public:
  void SetData(Node& origin, Node& destination);
  const Engine::Ref<Node>& Destination() const { return _destinyNode; }
  void UpdatePositions();
  void SetConnectionColors();
  void SetLineStyleAsBuffed(bool buffed);

 private:
  Engine::Ref<Engine::LineRenderer> _lineRenderer;
  Engine::Ref<Engine::LineRenderer> _edge;  // the line's border; may be missing
  Engine::Ref<Node> _originNode, _destinyNode;
  DESCRIBED(NodeConnection)
};

}  // namespace Quib
