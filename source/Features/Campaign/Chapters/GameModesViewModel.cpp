#include "source/Features/Campaign/Chapters/GameModesViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignEnergies.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignsProvider.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Tower/EnduranceTowerCardContext.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GameModesViewModel, InitializableViewModel, Campaigns, FeaturedCampaigns, Title, IsEmpty, enduranceTowerCard,
         _offer, _bosses, ShowOffer);

void GameModesViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto* group = data.As<ECampaignGroupFlags>()) _group = *group;
}

void GameModesViewModel::ResetData(const Engine::Any& data) {
  const auto* group = data.As<ECampaignGroupFlags>();
  if (group && *group != _group) ShowPart(*this, data);
}

void GameModesViewModel::Initialize() {
  ListenWhileShown<&GameModesViewModel::HandleList, &GameModesViewModel::HandleStore>(this);
}

static std::string TitleOf(ECampaignGroupFlags group) {
  if (group == ECampaignGroupFlags::Event) return "home_screen_event_campaigns";
  return group == ECampaignGroupFlags::DailyGoals ? "daily_challenge_loc_key" : "game_modes_title";
}

void GameModesViewModel::OnShow() {
  InitializableViewModel::OnShow();
  Title = TitleOf(_group);
  HandleList({});
  if (_group == ECampaignGroupFlags::Event) {
    The<EnduranceTowerFacade>()->OnEnduranceTowerCacheEvaluationUpdated.Add(
        Engine::Bind<&GameModesViewModel::ShowTower>(this));
    The<ZaphEventFacade>()->OnZaphEventListUpdated.Add(Engine::Bind<&GameModesViewModel::HandleBosses>(this));
    The<ZaphEventFacade>()->OnZaphEventStateUpdated.Add(Engine::Bind<&GameModesViewModel::HandleBoss>(this));
    ShowTower();
    ShowBosses();
  }
}

void GameModesViewModel::OnHide() {
  Morvent::EventProxy::StopCoroutine(_showing);
  _bar = nullptr;
  Campaigns = FeaturedCampaigns = {};
  IsEmpty = false;
  if (_group == ECampaignGroupFlags::Event) {
    The<EnduranceTowerFacade>()->OnEnduranceTowerCacheEvaluationUpdated.Remove(
        Engine::Bind<&GameModesViewModel::ShowTower>(this));
    The<ZaphEventFacade>()->OnZaphEventListUpdated.Remove(Engine::Bind<&GameModesViewModel::HandleBosses>(this));
    The<ZaphEventFacade>()->OnZaphEventStateUpdated.Remove(Engine::Bind<&GameModesViewModel::HandleBoss>(this));
  }
  ShowPart(enduranceTowerCard, {});
  ShowPart(_offer, {});
  ShowPart(_bosses, {});
  InitializableViewModel::OnHide();
}

void GameModesViewModel::HandleList(const CampaignsListUpdatedMessage&) {
  if (_showing.IsRunning()) return;
  _showing = Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&GameModesViewModel::ShowCampaigns>(this));
}

void GameModesViewModel::ShowCampaigns() {
  _shown = CampaignsProvider::GetCampaignList(_group);
  List featured, others;
  for (const auto& campaign : _shown)
    (campaign->GameItem()->FeaturedCampaign() ? featured : others).push_back(campaign);
  Campaigns = std::move(others);
  FeaturedCampaigns = std::move(featured);
  ShowWhetherEmpty();
  if (_shown.empty()) ShowOffer();  // otherwise the lists call it
  _bar = CampaignEnergies::HoldForCampaigns(_shown, false);
}

// Of all offers for these campaigns, shows the one with the lowest priority number.
void GameModesViewModel::ShowOffer() {
  const auto facade = The<CampaignBattleModeFacade>();
  std::vector<std::string> ids;
  for (const auto& campaign : _shown) facade->GetStoreOfferEventsForCampaign(campaign->CampaignId(), ids);
  const auto eventOf = [](const std::string& id) {
    return The<GameItemFacade>()->GetGameItemById<GIStoreOfferEvent>(id);
  };
  std::erase_if(ids, [&](const std::string& id) { return !eventOf(id); });
  std::ranges::stable_sort(ids, {}, [&](const std::string& id) { return eventOf(id)->Priority(); });
  ShowPart(_offer, facade->FindFirstActiveStoreOfferCard(ids));
}

void GameModesViewModel::ShowTower() {
  const auto towers = The<EnduranceTowerFacade>();
  const auto event = towers->GetMainEnduranceTowerEvent();
  ShowPart(enduranceTowerCard,
           event ? Engine::Any(EnduranceTowerCardContext{event, towers->HasMultipleEventsActive()}) : Engine::Any());
  if (!_showing.IsRunning()) ShowWhetherEmpty();  // otherwise ShowCampaigns does it
}

void GameModesViewModel::ShowBosses() {
  const auto bosses = The<ZaphEventFacade>();
  const auto event = bosses->SelectActiveEventByPriority(bosses->GetCachedEvents());
  ShowPart(_bosses, event ? Engine::Any(event) : Engine::Any());
  if (!_showing.IsRunning()) ShowWhetherEmpty();
}

void GameModesViewModel::ShowWhetherEmpty() {
  const auto isThere = [](const Engine::Ref<ViewModel>& card) { return card && card->IsShown(); };
  IsEmpty = _shown.empty() && !isThere(enduranceTowerCard) && !isThere(_bosses);
}

}  // namespace Quib
