#pragma once

#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
}

// The node that a screen is about. Each reading of the war makes new nodes: it is found again in every newer one.
//   FollowedNode _node{Engine::Bind<&NodePopupViewModel::Update>(this)};  // Follow in SetData, Leave in OnHide
//   if (_node) Title = _node->Config->Title;
class FollowedNode : public Engine::Object {
 public:
  explicit FollowedNode(Engine::Callback<void()> changed) : _changed(std::move(changed)) {}  // or replaced, or gone

  void Follow(const Engine::Any& context);  // a node; anything else: the same as before
  void Leave();                             // it stays known, but `changed` hears nothing more

  explicit operator bool() const { return Find() != nullptr; }  // false: there is none, or it has gone
  Engine::Ref<WarNodeStateInfo> operator->() const { return Find(); }
  WarNodeStateInfo& operator*() const { return *Find(); }

 private:
  Engine::Ref<WarNodeStateInfo> Find() const;
  void Hear(const Engine::Ref<WarNodeStateInfo>& node);
  void HandleWar();
  void HandleRefusal(const Client::ErrorResponse*) { HandleWar(); }
  void HandleNode(WarNodeStateInfo&) { _changed(); }

  Engine::Callback<void()> _changed;
  std::string _allianceId, _nodeId;
  Engine::Ref<WarNodeStateInfo> _heard;  // whose news it hears
};

}  // namespace Quib
