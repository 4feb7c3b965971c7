#include "source/Features/AllianceWars/Map/NodeConnection.h"

#include <algorithm>

#include "source/Features/AllianceWars/Map/Node.h"

namespace Quib {

DESCRIBE(NodeConnection, Engine::Component, _lineRenderer, _edge);

void NodeConnection::SetData(Node& origin, Node& destination) {
  _originNode = origin;
  _destinyNode = destination;
  UpdatePositions();
  SetConnectionColors();
}

void NodeConnection::UpdatePositions() {
  const Engine::Vector3 from = _originNode->GroundPivotPosition(), to = _destinyNode->GroundPivotPosition();
  const Engine::Vector3 middle = (from + to) * 0.5f;
  Owner().SetPosition(middle);
  for (const auto& line : {_lineRenderer, _edge}) {
    if (line) line->Points = {from - middle, to - middle};
  }
}

// A node passes on its own buff and those that it receives, as long as it stands.
static bool PassesBuffOn(const WarNodeStateInfo& node) {
  if (node.IsBeaten()) return false;
  const auto isActive = [](const BuffBonusInfo& buff) { return !buff.BuffId.empty() && !buff.IsExhausted; };
  const WarNodeBuffSet buffs = node.GetBuffSet(false);
  return isActive(buffs.GeneratedBuff) || std::ranges::any_of(buffs.ReceivedBuffs, isActive);
}

void NodeConnection::SetConnectionColors() {
  const auto origin = _originNode->NodeState();
  if (_originNode->HasDefenseBuffs()) SetLineStyleAsBuffed(origin && PassesBuffOn(*origin));
}

void NodeConnection::SetLineStyleAsBuffed(bool buffed) {
  if (!_lineRenderer) return;
  _lineRenderer->StartColor.B = _lineRenderer->EndColor.B = buffed ? 0 : 1;
}

}  // namespace Quib
