#include "source/Features/AllianceWars/Nodes/TrackedNode.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

Engine::Ref<WarNodeStateInfo> TrackedNode::Find() const {
  const auto war = The<AllianceWarsFacade>()->GetWarGroupStateInfo();
  if (!war) return {};
  for (const auto& map : {war->GetPlayerMapData(), war->GetEnemyMapData()}) {
    if (map && map->AllianceId == _allianceId) return map->GetNode(_nodeId);
  }
  return {};
}

void TrackedNode::Follow(const Engine::Any& context) {
  Leave();
  if (const auto* node = context.As<WarNodeStateInfo>()) {
    _allianceId = node->AllianceId;
    _nodeId = node->Id;
  }
  const auto wars = The<AllianceWarsFacade>();
  wars->OnAllianceStateSuccess.Add(Engine::Bind<&TrackedNode::HandleWar>(this));
  wars->OnEvaluateReturned.Add(Engine::Bind<&TrackedNode::HandleWar>(this));  // raised also when the war is over
  wars->OnAllianceRequestError.Add(Engine::Bind<&TrackedNode::HandleRefusal>(this));
  Track(Find());
}

void TrackedNode::Leave() {
  const auto wars = The<AllianceWarsFacade>();
  wars->OnAllianceStateSuccess.Remove(Engine::Bind<&TrackedNode::HandleWar>(this));
  wars->OnEvaluateReturned.Remove(Engine::Bind<&TrackedNode::HandleWar>(this));
  wars->OnAllianceRequestError.Remove(Engine::Bind<&TrackedNode::HandleRefusal>(this));
  Track({});
}

void TrackedNode::Track(const Engine::Ref<WarNodeStateInfo>& node) {
  if (_node) _node->OnChanged.Remove(Engine::Bind<&TrackedNode::HandleNode>(this));
  _node = node;
  if (_node) _node->OnChanged.Add(Engine::Bind<&TrackedNode::HandleNode>(this));
}

void TrackedNode::HandleWar() {
  const auto now = Find();
  if (now && now == _node) return;
  Track(now);
  _changed();
}

}  // namespace Quib
