#include "source/Features/Home/Houses/HomeScreenEventCampaignSlot.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Features/Campaign/CampaignsProvider.h"
#include "source/Features/Home/Houses/EventCampaignController.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/TowerStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;

DESCRIBE(HomeScreenEventCampaignSlot, BaseHomeScreenSlot, ProgressionObject, EnduranceTowerIndicator, HasEnergy,
         ProgressionText, EnduranceTowerEnergy, EnduranceTowerShortTitle, EnergyIcon, _eventCampaignLocKey);

void HomeScreenEventCampaignSlot::OnSceneStart() {
  BaseHomeScreenSlot::OnSceneStart();
  _controller = The<EventCampaignController>();
  _enduranceTowerFacade = The<EnduranceTowerFacade>();
  const auto update = Engine::Bind<&HomeScreenEventCampaignSlot::Update>(this);
  _controller->OnEventCampaignsChanged.Add(update);
  _enduranceTowerFacade->OnEnduranceTowerCacheEvaluationUpdated.Add(update);
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&HomeScreenEventCampaignSlot::HandleInventory>(this));
  Update();
}

void HomeScreenEventCampaignSlot::Update() {
  _mainEnduranceEvent = _enduranceTowerFacade->GetMainEnduranceTowerEvent();
  _unlockedLabel = GetTitleKey();
  UpdateLabel();
  const auto stars = _controller->GetProgressCampaigns();
  ProgressionText = StringUtils::TryFormat("{0}/{1}", stars.Earned, stars.Total);
  ProgressionObject = _controller->GetMainEventCampaign() != nullptr;
  UpdateTimer();
  UpdateTower();
  UpdateNotificationBadge();
}

// ---- The sign and its countdown

std::string HomeScreenEventCampaignSlot::GetTitleKey() const {
  const auto keyOrName = [](std::string key, const std::string& name) { return key.empty() ? name : key; };
  if (const auto campaign = _controller->GetMainEventCampaign()) {
    const auto item = campaign->GameItem();
    return _controller->HasMultipleEventCampaigns() ? _eventCampaignLocKey
                                                    : keyOrName(CampaignTexts::TitleKey(*item), item->Name());
  }
  if (!_mainEnduranceEvent || _enduranceTowerFacade->HasMultipleEventsActive()) return _eventCampaignLocKey;
  const EnduranceTowerInfo& tower = *_mainEnduranceEvent->EnduranceTower;
  return keyOrName(TextIn(tower.LocalizationKeysMap, "TITLE"), tower.Name);
}

int64_t HomeScreenEventCampaignSlot::GetEnd() const {
  if (const auto campaign = _controller->GetMainEventCampaign()) {
    const auto event = CampaignsProvider::GetCampaignEventPlayerItem(campaign->CampaignId());
    return event ? event->GetDateToChangeState() : 0;
  }
  const auto* tower = _mainEnduranceEvent ? _enduranceTowerFacade->GetActiveEvent(_mainEnduranceEvent->Id()) : nullptr;
  return tower ? tower->EndDate : 0;
}

void HomeScreenEventCampaignSlot::UpdateTimer() {
  const int64_t end = GetEnd();
  _timer.Clear();
  TimerActive = end >= The<GlobalTimeFacade>()->ServerTime();
  if (TimerActive) _timer.Set(end);
}
void HomeScreenEventCampaignSlot::HandleEnd() {
  Timer = "";
  TimerActive = false;
}

// ---- The tower beside the campaigns

void HomeScreenEventCampaignSlot::UpdateTower() {
  EnduranceTowerIndicator = _mainEnduranceEvent != nullptr;
  ListenToEnergy(_mainEnduranceEvent ? _mainEnduranceEvent->EnduranceTower->EnergyId : "");
  if (!_mainEnduranceEvent) return;
  const std::string key = TextIn(_mainEnduranceEvent->EnduranceTower->LocalizationKeysMap, "SHORT_TITLE");
  EnduranceTowerShortTitle = Localized(key);
  UpdateEnergy();
}

// The service counts the energy up on its own, without messages from the server.
void HomeScreenEventCampaignSlot::ListenToEnergy(const std::string& energyId) {
  const auto energies = The<GameEnergyService>();
  const auto update = Engine::Bind<&HomeScreenEventCampaignSlot::UpdateEnergy>(this);
  energies->RemoveListenerToEnergyUpdate(_energyId, update);
  _energyId = energyId;
  energies->AddListenerToEnergyUpdate(_energyId, update);
}

void HomeScreenEventCampaignSlot::UpdateEnergy() {
  const auto energies = The<GameEnergyService>();
  const int32_t cap = energies->GetEnergyCap(_energyId);
  HasEnergy = cap > 0;  // other items don't refill, and are shown on the tower's own screen
  EnergyIcon = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(_energyId);
  EnduranceTowerEnergy = StringUtils::TryFormat("{0}/{1}", energies->GetEnergyAmount(_energyId), cap);
}
void HomeScreenEventCampaignSlot::HandleInventory(const InventoryItemsMessage& message) {
  const auto isEnergy = [&](const auto& item) { return item->ItemId == _energyId; };
  if (std::ranges::any_of(message.Items, isEnergy)) UpdateTower();
}

// ---- Badge and tap

void HomeScreenEventCampaignSlot::UpdateNotificationBadge() {
  const auto campaign = _controller->GetMainEventCampaign();
  const auto hasNews = [](const auto& chapter) {
    return chapter->Status.Enabled &&
           NotificationBadgeManager::Instance().GetNotificationValue<ChapterNotificationBadgeNode>(chapter->ChapterId(),
                                                                                                   true) > 0;
  };
  SetSingleNotificationBadgeValue(campaign && std::ranges::any_of(campaign->Chapters, hasNews), true);
}

void HomeScreenEventCampaignSlot::Open() {
  const auto campaign = _controller->GetMainEventCampaign();
  if (campaign && (_mainEnduranceEvent || _controller->HasMultipleEventCampaigns())) {
    UIManager::Instance().ChangeState(CampaignStates::GAME_MODES, ECampaignGroupFlags::Event);
  } else if (campaign) {
    The<CampaignBattleModeFacade>()->SelectCampaign(campaign);
  } else if (_enduranceTowerFacade->HasMultipleEventsActive()) {
    UIManager::Instance().ChangeState(TowerStates::ENDURANCE_TOWER_HUB);
  } else if (_mainEnduranceEvent) {
    _enduranceTowerFacade->SelectEnduranceTower(_mainEnduranceEvent);
  }
}

}  // namespace Quib
