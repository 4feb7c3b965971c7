#include "source/Features/AllianceWars/Nodes/FollowedNode.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

Engine::Ref<WarNodeStateInfo> FollowedNode::Find() const {
  const auto war = The<AllianceWarsFacade>()->GetWarGroupStateInfo();
  if (!war) return {};
  for (const auto& map : {war->GetPlayerMapData(), war->GetEnemyMapData()}) {
    if (map && map->AllianceId == _allianceId) return map->GetNode(_nodeId);
  }
  return {};
}

void FollowedNode::Follow(const Engine::Any& context) {
  Leave();
  if (const auto* node = context.As<WarNodeStateInfo>()) {
    _allianceId = node->AllianceId;
    _nodeId = node->Id;
  }
  const auto wars = The<AllianceWarsFacade>();
  wars->OnAllianceStateSuccess.Add(Engine::Bind<&FollowedNode::HandleWar>(this));
  wars->OnEvaluateReturned.Add(Engine::Bind<&FollowedNode::HandleWar>(this));  // raised also when the war is over
  wars->OnAllianceRequestError.Add(Engine::Bind<&FollowedNode::HandleRefusal>(this));
  Hear(Find());
}

void FollowedNode::Leave() {
  const auto wars = The<AllianceWarsFacade>();
  wars->OnAllianceStateSuccess.Remove(Engine::Bind<&FollowedNode::HandleWar>(this));
  wars->OnEvaluateReturned.Remove(Engine::Bind<&FollowedNode::HandleWar>(this));
  wars->OnAllianceRequestError.Remove(Engine::Bind<&FollowedNode::HandleRefusal>(this));
  Hear({});
}

void FollowedNode::Hear(const Engine::Ref<WarNodeStateInfo>& node) {
  if (_heard) _heard->OnChanged.Remove(Engine::Bind<&FollowedNode::HandleNode>(this));
  _heard = node;
  if (_heard) _heard->OnChanged.Add(Engine::Bind<&FollowedNode::HandleNode>(this));
}

void FollowedNode::HandleWar() {
  const auto now = Find();
  if (now && now == _heard) return;
  Hear(now);
  _changed();
}

}  // namespace Quib
