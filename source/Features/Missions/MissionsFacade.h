#pragma once

#include <memory>

#include "engine/core/Routine.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class CollectionFacade;
class GadgetService;
class IdleMission;
class InventoryFacade;
class MissionsService;
class StatBoostServiceOnline;
struct DataModelUpdated;
struct FeatureUnlockedMessage;

// The missions in which characters collect rewards on their own, for screens.
class MissionsFacade : public Engine::Object {
 public:
  using Mission = std::shared_ptr<IdleMission>;
  using Done = Engine::Callback<void()>;

  // Where the player has yet to see that there are new places for characters.
  NESTED_ENUM(EAvailableSlotsFlags, None = 0, Scenario = 1, LevelUpScreen = 2, Slots = 4)
  struct MissionsSlotsAvailableDataModel {  // as stored
    int32_t NewAvailableSlotsFlags = 0, LastSlotsMaxNumber = 0;
    RECORD(MissionsSlotsAvailableDataModel)
  };

  MissionsFacade(Engine::Ref<MissionsService> missionsService, Engine::Ref<InventoryFacade> inventoryFacade,
                 Engine::Ref<CollectionFacade> collectionFacade, Engine::Ref<StatBoostServiceOnline> statBoostService,
                 Engine::Ref<GadgetService> gadgetService);

  bool IsMissionsAvailable() const;
  void Evaluate();                                                // requests the mission
  const Mission& GetIdleMission() const { return _idleMission; }  // null if not known yet
  Engine::Event<const Mission&> OnEvaluateReceived;

  // ---- New places

  bool HasNewAvailableSlots(EAvailableSlotsFlags flags);
  void DismissNewSlotsNotification(EAvailableSlotsFlags flags);
  Engine::Event<> OnNewSlotsUnlocked;
  void ShowScreenExitPopupWithEmptySlot(Done confirmed, Done cancelled) const;

  // ---- The popup, at home or in the collection, when the characters are stronger than ever before

  // The strength before, the strength now, and whether the rewards have risen to another tier.
  Engine::Event<int64_t, int64_t, bool> OnRewardTierPopup;
  Engine::Event<> OnTierUp;
  void TryShowRewardTierPopup(float delay);

 private:
  void HandleFeatureUnlocked(const FeatureUnlockedMessage& message);
  void HandleDataModelUpdated(const DataModelUpdated&) { Evaluate(); }
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void Activate();
  void HandleMission(const Mission& mission);
  void AwaitEndOfEvent();
  void HandleEndOfEvent();
  void ReadSlots();
  void OnTryShowRewardTierPopup();  // all upgrades, or all changes to gadgets, are confirmed
  void TryShowRewardTierPopupAt(const std::string& state);
  void ShowRewardTierPopup();

  Engine::Ref<MissionsService> _missionsService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<CollectionFacade> _collectionFacade;
  Engine::Ref<StatBoostServiceOnline> _statBoostService;
  Engine::Ref<GadgetService> _gadgetService;
  Mission _idleMission;
  MissionsSlotsAvailableDataModel _slots;
  ServerAlarm _endOfEvent;
  std::string _unconfirmedAt;  // the state that a popup waits to be shown at, until all upgrades are confirmed
  Engine::RoutineHandle _rewardTierPopup;  // the popup that waits for its moment
};

}  // namespace Quib
