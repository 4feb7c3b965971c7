#include "source/Features/Campaign/Stages/CampaignActViewModel.h"
#include "source/Features/Campaign/CampaignEnergies.h"

#include "engine/core/Text.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Features/Campaign/Chapters/BattleEnergyViewModel.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

DESCRIBE(CampaignScrollableBinding, PooledScrollableBindingBase);
DESCRIBE(CampaignActViewModel, InitializableViewModel, Title, Description, CampaignImagePath, Stages, HasTimer, Timer,
         ScrollElementTarget, _cover, _stageList, _offer, _energy);

void CampaignActViewModel::Initialize() {
  using Self = CampaignActViewModel;
  ListenWhileShown<&Self::HandleAct, &Self::HandleCampaign, &Self::HandleList, &Self::HandleStore>(this);
}

void CampaignActViewModel::OnShow() {
  AnalyticsManager::Instance().StartSnappinessMeasure("open_campaignstage");
  InitializableViewModel::OnShow();
  The<StageRewards>()->OnChanged.Add(Engine::Bind<&CampaignActViewModel::HandleRewards>(this));
}

void CampaignActViewModel::OnHide() {
  The<StageRewards>()->OnChanged.Remove(Engine::Bind<&CampaignActViewModel::HandleRewards>(this));
  _clock.Clear();
  if (_cover) _cover->SetActive(false);
  ShowPart(_offer, {});
  ShowPart(_energy, {});
  Stages = {};
  ScrollElementTarget = nullptr;
  _act = nullptr;
  _bar = nullptr;
  InitializableViewModel::OnHide();
}

// ---- Changes while the screen shows

void CampaignActViewModel::HandleAct(const ActSelectedMessage& message) {
  if (!message.SelectedAct || message.SelectedAct == _act) return;
  _act = WithCampaign(message.SelectedAct);
  LeaveIfOver();
  if (!_act) return;
  ShowCover();
  ShowStages();
  AnalyticsManager::Instance().EndSnappinessMeasure("open_campaignstage");
}

void CampaignActViewModel::HandleRewards() {
  if (_act) Morvent::MessageRouter::RaiseMessage(CampaignActRewardUpdatedMessage());
}

void CampaignActViewModel::HandleCampaign(const CampaignUpdatedMessage& message) {
  HandleList({});
  if (!_act || message.Campaign->CampaignId() != CampaignOf(*_act).CampaignId()) return;
  RequestRewards();
  ShowReset();
}

// Waits one frame: a screen that opened now would receive the same message, which is still being raised.
void CampaignActViewModel::HandleList(const CampaignsListUpdatedMessage&) {
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&CampaignActViewModel::LeaveIfOver>(this));
}

// Leaves the screen if it is outdated: events end, some chapters close at midnight, and some campaigns and chapters
// disappear once they are completed.
void CampaignActViewModel::LeaveIfOver() {
  if (!_act) return;
  const auto facade = The<CampaignBattleModeFacade>();
  const CampaignInfo& campaign = CampaignOf(*_act);
  const UnlockStatus& chapter = _act->Chapter->Status;
  if (campaign.DisabledByCompletion || _act->Chapter->DisabledByCompletion) {
    The<BackButtonFacade>()->RemoveLastStateEntry();  // otherwise the back key would return to this screen
    const Engine::Any context = campaign.DisabledByCompletion ? Engine::Any() : CampaignOf(*_act).shared_from_this();
    Morvent::UIManager::Instance().ChangeState(facade->GetNextValidCampaignUiState(), context);
  } else if (!chapter.Enabled && chapter.IsLockedBy(ELockReason::LockedByDay) && campaign.Chapters.size() > 1) {
    EndEnergyOffer();
    The<BackButtonFacade>()->GoBack();  // not from a campaign's only chapter: its card would lead here again
  } else {
    facade->LeaveIfEnded(campaign);
  }
}

// ---- What the screen shows

void CampaignActViewModel::ShowCover() {
  const auto item = _act->GameItem();
  if (!item) return;
  const auto assets = The<AssetFacade>();
  const std::string background = assets->GetMappedAssetEnginePath(*item, EAssetType::Background);
  if (!background.empty()) {
    Morvent::MessageRouter::RaiseMessage(
        RegionSelectedMessage{.Origin = RegionSelectedMessage::EOrigin::Campaign, .RegionId = background});
  }
  const bool hasCover = item->AssetsMap().contains(EAssetType::CampaignCoverImage);
  if (_cover) _cover->SetActive(hasCover);
  if (!hasCover) return;
  Title = Engine::ToUpper(Localized(CampaignTexts::TitleKey(*item), _act->Number()));
  Description = Localized(CampaignTexts::DescriptionKey(*item));
  CampaignImagePath = assets->GetMappedAssetEnginePath(*item, EAssetType::CampaignCoverImage);
}

void CampaignActViewModel::ShowStages() {
  std::vector<std::shared_ptr<StageInfo>> stages;
  for (const auto& stage : _act->Stages) stages.push_back(WithCampaign(stage));
  if (!std::ranges::all_of(stages, [](const auto& stage) { return stage->GameItem() != nullptr; })) {
    The<GameItemService>()->DismissCachedModels();
    Stages = {};
    return;
  }
  RequestRewards();
  const size_t next = _act->CountWonStages();
  if (_stageList) _stageList->SetMiddleItemIndex(int32_t(next));
  const auto target = stages.empty() ? nullptr : stages[std::min(next, stages.size() - 1)];
  if (!_act->Chapter->IsChallenge()) _bar = CampaignEnergies::HoldForStages(stages);
  Stages = std::move(stages);
  ShowReset();
  ShowOffer();
  const auto item = _act->GameItem();
  ShowPart(_energy, item ? Engine::Any(BattleEnergyData{item->StageBattleCostItemId()}) : Engine::Any());
  ScrollElementTarget = target;
}

// Not every campaign has a reset, and the time of the next one must first come from the server.
void CampaignActViewModel::ShowReset() {
  const int64_t reset = CampaignOf(*_act).NextResetTime;
  HasTimer = The<GlobalTimeFacade>()->GetDifferenceInSeconds(reset) > 0;
  HasTimer ? _clock.Set(reset) : _clock.Clear();
}

void CampaignActViewModel::ShowOffer() {
  if (_act) ShowPart(_offer, The<CampaignBattleModeFacade>()->FindStoreOfferCardForAct(*_act));
}

// Loads the rewards of all cards with one call.
void CampaignActViewModel::RequestRewards() const {
  std::vector<std::string> hashes;
  for (const auto& stage : _act->Stages) {
    if (std::string hash = stage->GetRewardHashReference(); !hash.empty()) hashes.push_back(std::move(hash));
  }
  The<StageRewards>()->Request(hashes);
}

}  // namespace Quib
