#pragma once

#include <optional>

#include "source/Game/Badges/SeenBadgesNode.h"

// Badges for banks in which the player has something to do, and for events that change the contents of crates.
namespace Quib {

class BankDataInfo;
class BankFacade;
class CrateInjectionFacade;
class DeliverySystemFacade;
class GlobalTimeFacade;
enum class BankSlotStatus : int32_t;

// ---- Banks

class BankManagerNotificationBadgeNode : public NotificationBadgeNode {
 public:
  BankManagerNotificationBadgeNode(Engine::Ref<BankFacade> bankFacade,
                                   Engine::Ref<DeliverySystemFacade> deliverySystemFacade,
                                   Engine::Ref<GlobalTimeFacade> globalTimeFacade);
};

class BankNotificationBadgeNode : public NotificationBadgeNode {
 public:
  BankNotificationBadgeNode(std::shared_ptr<BankDataInfo> bank, Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;
  // All times are the server's. crateReadyAt: none if the bank is empty.
  static bool NeedsPlayer(BankSlotStatus status, std::optional<int64_t> crateReadyAt, int64_t now);

 private:
  std::shared_ptr<BankDataInfo> _bank;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

// Lit while a crate waits and a bank is free for it.
class AvailableCrateNotificationBadgeNode : public NotificationBadgeNode {
 public:
  AvailableCrateNotificationBadgeNode(std::vector<std::shared_ptr<BankDataInfo>> banks,
                                      Engine::Ref<DeliverySystemFacade> deliverySystemFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  std::vector<std::shared_ptr<BankDataInfo>> _banks;
  Engine::Ref<DeliverySystemFacade> _deliverySystemFacade;
};

// ---- Events

class CrateInjectionRootNotificationBadgeNode : public SeenBadgesNode {
 public:
  CrateInjectionRootNotificationBadgeNode(Engine::Ref<CrateInjectionFacade> crateInjectionFacade,
                                          Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  Engine::Ref<CrateInjectionFacade> _crateInjectionFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

class CrateInjectionNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit CrateInjectionNotificationBadgeNode(std::string recurrenceIdentifier)
      : NotificationBadgeNode(std::move(recurrenceIdentifier), true) {}
  void SetActive(bool isActive) { _ownValue = isActive; }  // whether the event changes crates now
};

}  // namespace Quib
