#include "source/Features/Missions/MissionsFacade.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Storage/QuibDiskPersistenceService.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsService.h"
#include "source/Features/StatBoosts/StatBoostServiceOnline.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Disk = QuibDiskPersistenceService;
using Morvent::EventProxy;
using Morvent::MessageRouter;

static constexpr const char* _slotsFile = "idleMissionSlotsPersistance";

static const InitializeInventoryFacade::Entry<MissionsFacade> _entry(34);

using SeenSlots = MissionsFacade::MissionsSlotsAvailableDataModel;
DESCRIBE(SeenSlots, void, NewAvailableSlotsFlags, LastSlotsMaxNumber);
static const StoredClass _stored(std::type_identity<SeenSlots>(),
                                 "Morvent.Quib.Core.QuibPlatform.Facade.Missions.MissionsSlotsAvailableDataModel");

MissionsFacade::MissionsFacade(Engine::Ref<MissionsService> missionsService,
                               Engine::Ref<InventoryFacade> inventoryFacade,
                               Engine::Ref<CollectionFacade> collectionFacade,
                               Engine::Ref<StatBoostServiceOnline> statBoostService,
                               Engine::Ref<GadgetService> gadgetService)
    : _missionsService(std::move(missionsService)),
      _inventoryFacade(std::move(inventoryFacade)),
      _collectionFacade(std::move(collectionFacade)),
      _statBoostService(std::move(statBoostService)),
      _gadgetService(std::move(gadgetService)),
      _endOfEvent(Engine::Bind<&MissionsFacade::HandleEndOfEvent>(this)) {
  _statBoostService->OnAllConfirmed.Add(Engine::Bind<&MissionsFacade::OnTryShowRewardTierPopup>(this));
  _gadgetService->OnAllConfirmed.Add(Engine::Bind<&MissionsFacade::OnTryShowRewardTierPopup>(this));
  if (IsMissionsAvailable()) {
    Activate();
  } else {
    MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&MissionsFacade::HandleFeatureUnlocked>(this));
  }
}

bool MissionsFacade::IsMissionsAvailable() const {
  return _inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::IdleMission);
}

void MissionsFacade::HandleFeatureUnlocked(const FeatureUnlockedMessage& message) {
  if (message.Feature != EPlayerItemType::IdleMissionUnlocker) return;
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(Engine::Bind<&MissionsFacade::HandleFeatureUnlocked>(this));
  Activate();
}

void MissionsFacade::Activate() {
  MessageRouter::AddListener<DataModelUpdated>(Engine::Bind<&MissionsFacade::HandleDataModelUpdated>(this));
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&MissionsFacade::HandleViewState>(this));
  Evaluate();
}

// ---- The mission

void MissionsFacade::Evaluate() {
  _missionsService->RequestEvaluate(Engine::Bind<&MissionsFacade::HandleMission>(this), {});
}

void MissionsFacade::HandleMission(const Mission& mission) {
  _idleMission = mission;
  const auto awaitEnd = Engine::Bind<&MissionsFacade::AwaitEndOfEvent>(this);
  mission->OnMissionUpdated.Remove(awaitEnd);
  mission->OnMissionUpdated.Add(awaitEnd);
  AwaitEndOfEvent();
  ReadSlots();
  OnEvaluateReceived.Raise(mission);
}

// The mission is outdated after the event's end, and again a minute after each response that contains no new event.
void MissionsFacade::AwaitEndOfEvent() {
  constexpr int64_t minute = 60000;
  const int64_t left = _idleMission->GetEventRemainingTime();
  _endOfEvent.Set(The<GlobalTimeFacade>()->ServerTime() + (left > 0 ? left : minute));
}
void MissionsFacade::HandleEndOfEvent() { _idleMission->MarkAsDirty(); }

// ---- New places

// Without a stored record, as for a new player, no place counts as new.
void MissionsFacade::ReadSlots() {
  using enum EAvailableSlotsFlags;
  const int32_t available = _idleMission->AvailableSlots;
  if (!Disk::TryLoadBinaryData(_slotsFile, _slots, true)) {
    _slots = {int32_t(None), available};
  } else if (_slots.LastSlotsMaxNumber < available) {
    _slots = {int32_t(Scenario) | int32_t(LevelUpScreen) | int32_t(Slots), available};
  } else {
    return;
  }
  Disk::TrySaveBinaryData(_slotsFile, Engine::Any(_slots), true);
}

bool MissionsFacade::HasNewAvailableSlots(EAvailableSlotsFlags flags) {
  if (!IsMissionsAvailable() || !_idleMission) return false;
  if (_idleMission->HasNewSlots()) {
    ReadSlots();
    OnNewSlotsUnlocked.Raise();
  }
  return (_slots.NewAvailableSlotsFlags & int32_t(flags)) != 0;
}

void MissionsFacade::DismissNewSlotsNotification(EAvailableSlotsFlags flags) {
  if (!IsMissionsAvailable() || !_idleMission) return;
  _slots.NewAvailableSlotsFlags &= ~int32_t(flags);
  Disk::TrySaveBinaryData(_slotsFile, Engine::Any(_slots), true);
}

void MissionsFacade::ShowScreenExitPopupWithEmptySlot(Done confirmed, Done cancelled) const {
  const std::string key = "idle_show_empty_slot_popup_";
  ActionDialogHelper::Show({.DialogueTitleLocKey = key + "title",
                            .DialogueMessageLocKey = key + "description",
                            .DialogueConfirmLocKey = key + "complete_cast_btn",
                            .DialogueCancelLocKey = key + "nop_btn",
                            .ConfirmActionCallback = std::move(confirmed),
                            .CancelCallback = std::move(cancelled),
                            .UILayer = 1,
                            .IsAboutIdleMission = true});
}

// ---- The popup when the characters are stronger than ever before

void MissionsFacade::HandleViewState(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  TryShowRewardTierPopupAt(next);
}

// The popup waits for upgrades that the server hasn't confirmed: they may still be undone.
void MissionsFacade::TryShowRewardTierPopupAt(const std::string& state) {
  const float delay = state == UIStateConstants::HOME ? 0.5f : state == CharactersStates::COLLECTION_STATS ? 0.25f : 0;
  if (delay == 0) return;
  const bool isUpgrading = _statBoostService->IsRequestingUpgrade || _statBoostService->UpgradeRequestQueueCount() > 0;
  if (!isUpgrading && _gadgetService->GadgetsIsUpdated) {
    _unconfirmedAt.clear();
    return TryShowRewardTierPopup(delay);
  }
  _unconfirmedAt = state;
}
void MissionsFacade::OnTryShowRewardTierPopup() {
  const std::string state = _unconfirmedAt;
  if (!state.empty() && UIManagerUtils::IsAtUIState(state)) TryShowRewardTierPopupAt(state);
}

void MissionsFacade::TryShowRewardTierPopup(float delay) {
  if (!IsMissionsAvailable() || !_idleMission) return;
  EventProxy::StopCoroutine(_rewardTierPopup);
  _rewardTierPopup =
      EventProxy::InvokeLater(Engine::Seconds(delay), Engine::Bind<&MissionsFacade::ShowRewardTierPopup>(this));
}

void MissionsFacade::ShowRewardTierPopup() {
  TierConfig& tiers = _idleMission->TierConfig;
  const int64_t last = tiers.HighestCollectionPower, current = _collectionFacade->GetCurrentCollectionPower();
  if (current <= last) return;
  const int32_t tier = tiers.CurrentTier;
  tiers.UpdateHighestCollectionPower(current);
  const bool isTierUp = tiers.CurrentTier > tier;
  if (isTierUp) {
    OnTierUp.Raise();
    _idleMission->MarkAsDirty();
    _idleMission->Evaluate(Engine::Bind(this, [this] { OnEvaluateReceived.Raise(_idleMission); }));
  }
  OnRewardTierPopup.Raise(last, current, isTierUp);
}

}  // namespace Quib
