#pragma once

#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
}

// The node that a screen shows. Each reload of the war creates new objects for all nodes, so the node is found by its
// id.
//   // Follow in SetData and OnShow, Leave in OnHide
//   TrackedNode _node{Engine::Bind<&NodePopupViewModel::Update>(this)};
//   if (_node) Title = _node->Config->Title;
class TrackedNode : public Engine::Object {
 public:
  // `changed` is called when the node has changed, was replaced or no longer exists.
  explicit TrackedNode(Engine::Callback<void()> changed) : _changed(std::move(changed)) {}

  void Follow(const Engine::Any& context);  // a node; anything else keeps the previous one
  void Leave();                             // ends the calls of `changed`; the node stays known

  explicit operator bool() const { return Find() != nullptr; }  // false: there is none, or it is gone
  Engine::Ref<WarNodeStateInfo> operator->() const { return Find(); }
  WarNodeStateInfo& operator*() const { return *Find(); }

 private:
  Engine::Ref<WarNodeStateInfo> Find() const;
  void Track(const Engine::Ref<WarNodeStateInfo>& node);
  void HandleWar();
  void HandleRefusal(const Client::ErrorResponse*) { HandleWar(); }
  void HandleNode(WarNodeStateInfo&) { _changed(); }

  Engine::Callback<void()> _changed;
  std::string _allianceId, _nodeId;
  Engine::Ref<WarNodeStateInfo> _node;  // the object that is listened to
};

}  // namespace Quib
