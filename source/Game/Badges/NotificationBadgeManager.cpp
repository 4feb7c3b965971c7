#include "source/Game/Badges/NotificationBadgeManager.h"

#include <algorithm>
#include <chrono>

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

using Morvent::MessageRouter;

static const QuibSceneManager::ResetStep _reset(8, [] { NotificationBadgeManager::Instance().Reset(); });

// ---- The tree

std::multimap<std::pair<std::type_index, int32_t>, NotificationBadgeManager::Maker>&
NotificationBadgeManager::Makers() {
  static std::multimap<std::pair<std::type_index, int32_t>, Maker> makers;
  return makers;
}

void NotificationBadgeManager::AddFeatures(NotificationBadgeNode& parent) {
  const std::type_index type = typeid(parent);
  for (auto maker = Makers().lower_bound({type, 0}); maker != Makers().end() && maker->first.first == type; ++maker) {
    Engine::FrameClock::Guard("A badge couldn't be created", [&] {
      auto node = maker->second();
      AddFeatures(*node);
      parent.AddChild(std::move(node));
    });
  }
}

void NotificationBadgeManager::MakeTree() {
  _registry.clear();
  _root = Engine::MakeOwned<RootNotificationBadgeNode>();
  AddFeatures(*_root);
  SetDirty();
}

void NotificationBadgeManager::Initialize() {
  Reset();
  MakeTree();
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&NotificationBadgeManager::HandleInventory>(this));
  MessageRouter::AddListener<NewCharacterUnlockedMessage>(
      Engine::Bind<&NotificationBadgeManager::HandleNewCharacter>(this));
}

void NotificationBadgeManager::Refresh() {
  if (_root) MakeTree();
}

void NotificationBadgeManager::Reset() {
  Engine::Routines::Stop(_update);
  MessageRouter::RemoveListener<InventoryItemsMessage>(Engine::Bind<&NotificationBadgeManager::HandleInventory>(this));
  MessageRouter::RemoveListener<NewCharacterUnlockedMessage>(
      Engine::Bind<&NotificationBadgeManager::HandleNewCharacter>(this));
  _root.reset();
  _registry.clear();
  _pending = {};
}

// ---- Reading

void NotificationBadgeManager::Register(NotificationBadgeNode& node) {
  NodesOfAKind& nodes = _registry[typeid(node)];
  nodes.All.emplace_back(node);
  nodes.ById.emplace(node.NodeId(), node);
}
void NotificationBadgeManager::RegisterBelow(const NotificationBadgeNode& parent) {
  for (const auto& child : parent.GetChildren()) Register(*child);
  for (const auto& child : parent.GetChildren()) RegisterBelow(*child);
}

void NotificationBadgeManager::UpdateRegistry() {
  const int32_t changes = NotificationBadgeNode::StructureChanges();
  if (!_registry.empty() && changes == _registeredChanges) return;
  _registeredChanges = changes;
  _registry.clear();
  Register(*_root);
  RegisterBelow(*_root);
}

NotificationBadgeManager::Node NotificationBadgeManager::Find(const std::type_info& type, const std::string& nodeId) {
  if (!_root) return {};
  UpdateRegistry();
  const auto known = _registry.find(std::type_index(type));
  if (known == _registry.end()) return {};
  const auto node = known->second.ById.find(nodeId);
  return node == known->second.ById.end() ? Node() : node->second;
}

int32_t NotificationBadgeManager::GetNotificationValue(const NotificationBadgeNode& node) {
  return TutorialStatus::IsOnRailsCompleted() ? node.GetNotificationValue() : 0;
}

int32_t NotificationBadgeManager::Show(Node node, bool ignoreAutoReset) {
  const int32_t value = node ? GetNotificationValue(*node) : 0;
  if (value > 0 && node->AutoReset() && !ignoreAutoReset) node->Active = false;
  return value;
}

// ---- Counting

void NotificationBadgeManager::HandleInventory(const InventoryItemsMessage& message) {
  if (message.Items.empty() && message.RemovedItemIds.empty()) return;
  _pending.Items.insert(_pending.Items.end(), message.Items.begin(), message.Items.end());
  _pending.RemovedItemIds.insert(_pending.RemovedItemIds.end(), message.RemovedItemIds.begin(),
                                 message.RemovedItemIds.end());
  SetDirty();
}
void NotificationBadgeManager::HandleNewCharacter(const NewCharacterUnlockedMessage& message) {
  _pending.Items.insert(_pending.Items.end(), message.ItemDrops.begin(), message.ItemDrops.end());
  SetDirty();
}

void NotificationBadgeManager::SetDirty() {
  _isDirty = true;
  if (_root && !_update.IsRunning()) _update = Engine::Routines::Start(Update());
}

// Changes that come meanwhile are processed afterwards, so that each node gets every change.
Engine::Routine NotificationBadgeManager::Update() {
  using namespace std::chrono;
  constexpr milliseconds MAX_ALLOWED_UPDATE_TIME(5);
  constexpr double NEXT_UPDATE_DELAY = 0.033;
  while (_isDirty) {
    co_await Engine::NextFrame();
    _isDirty = false;
    auto start = steady_clock::now();
    const InventoryItemsMessage changes = std::exchange(_pending, {});
    UpdateRegistry();
    std::vector<Node> nodes;
    for (const auto& [type, ofType] : _registry) nodes.insert(nodes.end(), ofType.All.begin(), ofType.All.end());
    for (const Node& node : nodes) {
      if (!node) continue;  // its parent has replaced it during this count
      Engine::FrameClock::Guard("A badge could not be counted", [&] { node->UpdateNode(changes); });
      if (steady_clock::now() - start < MAX_ALLOWED_UPDATE_TIME) continue;
      co_await Engine::RealSeconds(NEXT_UPDATE_DELAY);
      start = steady_clock::now();
    }
    Engine::FrameClock::Guard("A badge could not be shown", [this] { Counted.Raise(); });
  }
}

}  // namespace Quib
