#pragma once

#include <map>
#include <typeindex>

#include "engine/core/Routine.h"
#include "framework/Locator/Singleton.h"
#include "source/Game/Badges/NotificationBadgeNode.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

struct NewCharacterUnlockedMessage;

// Counts what waits for the player, by feature. The numbers are shown on the buttons that lead there. When something of
// the player's has changed, the counts are updated, a few at a time.
class NotificationBadgeManager : public Engine::Object, public Morvent::Singleton<NotificationBadgeManager> {
 public:
  // Each feature adds its node below another one's, with its position there. The constructor names the facades that it
  // needs.
  //   static const NotificationBadgeManager::Entry<BankBadgeNode, HomeScreenNotificationBadgeNode> _entry(9);
  template <class Node, class Parent>
  struct Entry {
    explicit Entry(int32_t place) {
      Makers().emplace(std::pair{std::type_index(typeid(Parent)), place},
                       []() -> Engine::Owned<NotificationBadgeNode> { return MakeWired<Node>(); });
    }
  };

  void Initialize();  // once the facades are there
  void Reset();
  void Refresh();   // call it when the player's records were reloaded
  void SetDirty();  // something has changed: counts everything again
  Engine::Event<> Counted;

  template <class T>
  Engine::Ref<T> GetNode(const std::string& nodeId = "") {  // empty if there is none
    return Find(typeid(T), nodeId).template As<T>();
  }
  // Use this to show the value: it switches off a node with `AutoReset`, unless `ignoreAutoReset` is set.
  template <class T>
  int32_t GetNotificationValue(const std::string& nodeId = "", bool ignoreAutoReset = false) {
    return Show(Find(typeid(T), nodeId), ignoreAutoReset);
  }
  static int32_t GetNotificationValue(const NotificationBadgeNode& node);  // 0 during the first tutorial

 private:
  using Node = Engine::Ref<NotificationBadgeNode>;
  using Maker = Engine::Owned<NotificationBadgeNode> (*)();
  friend Morvent::Singleton<NotificationBadgeManager>;
  NotificationBadgeManager() = default;

  static std::multimap<std::pair<std::type_index, int32_t>, Maker>& Makers();
  static void AddFeatures(NotificationBadgeNode& parent);
  void MakeTree();
  void Register(NotificationBadgeNode& node);
  void RegisterBelow(const NotificationBadgeNode& parent);
  void UpdateRegistry();
  Node Find(const std::type_info& type, const std::string& nodeId);
  static int32_t Show(Node node, bool ignoreAutoReset);

  void HandleInventory(const InventoryItemsMessage& message);
  void HandleNewCharacter(const NewCharacterUnlockedMessage& message);
  Engine::Routine Update();

  Engine::Owned<NotificationBadgeNode> _root;  // null until everything is initialised
  struct NodesOfAKind {
    std::vector<Node> All;
    std::unordered_map<std::string, Node> ById;  // of several the first
  };
  Engine::OrderedMap<std::type_index, NodesOfAKind> _registry;
  int32_t _registeredChanges = 0;  // NotificationBadgeNode::StructureChanges() when the registry was built
  InventoryItemsMessage _pending;
  bool _isDirty = false;
  Engine::RoutineHandle _update;
};

}  // namespace Quib
