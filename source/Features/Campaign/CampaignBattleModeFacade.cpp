#include "source/Features/Campaign/CampaignBattleModeFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignCaches.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Campaign/MultiWinContext.h"
#include "source/Features/Campaign/ResourceSearchCampaignStages.h"
#include "source/Features/Leaderboards/LeaderboardLeagueInfo.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using State = UIStateConstants;

static const InitializeInventoryFacade::Entry<CampaignBattleModeFacade> _entry(36);

CampaignBattleModeFacade::CampaignBattleModeFacade(
    Engine::Ref<BattleModeServiceOnline> battleModeService, Engine::Ref<GlobalTimeFacade> globalTimeFacade,
    Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
    Engine::Ref<StoreLinkFacade> storeLinkFacade, Engine::Ref<LocalizationService> localizationService,
    Engine::Ref<RewardPopupFacade> rewardPopupFacade, Engine::Ref<BattleFacade> battleFacade,
    Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<StoreFacade> storeFacade)
    : _battleModeService(std::move(battleModeService)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _inventoryFacade(std::move(inventoryFacade)),
      _teamSelectionFacade(std::move(teamSelectionFacade)),
      _storeLinkFacade(std::move(storeLinkFacade)),
      _localizationService(std::move(localizationService)),
      _rewardPopupFacade(std::move(rewardPopupFacade)),
      _battleFacade(std::move(battleFacade)),
      _gameItemFacade(std::move(gameItemFacade)),
      _storeFacade(std::move(storeFacade)) {
  ListenForChanges();
  _nextDay.emplace(Engine::Bind(this, [this] {
    RequestCampaignUpdateIfChanged(ELockReason::LockedByDay, {});
    WaitForNextDay();
  }));
  WaitForNextDay();
  ResourceSearchCampaignStages = Engine::MakeOwned<Quib::ResourceSearchCampaignStages>(Campaigns());
}
CampaignBattleModeFacade::CampaignBattleModeFacade() = default;
CampaignBattleModeFacade::~CampaignBattleModeFacade() = default;

// ---- Campaigns, chapters, acts

const std::vector<CampaignBattleModeFacade::Campaign>& CampaignBattleModeFacade::Campaigns() const {
  return _battleModeService->GetCampaigns();
}

static void Show(const ChapterInfo& chapter, const Engine::Any& context) {
  UIManager::Instance().ChangeState(
      chapter.IsChallenge() ? CampaignStates::DAILY_CHALLENGES : UIStateConstants::CAMPAIGN, context);
}

void CampaignBattleModeFacade::SelectCampaign(const Campaign& campaign) {
  if (campaign->Chapters.size() == 1) return SelectChapter(campaign->Chapters[0]);
  UIManager::Instance().ChangeState(CampaignStates::CHAPTERS, campaign);
}

void CampaignBattleModeFacade::SelectChapter(const std::shared_ptr<ChapterInfo>& chapter) {
  SelectedChapter = WithCampaign(chapter);
  Show(*chapter, SelectedChapter);
}

void CampaignBattleModeFacade::SelectAct(const std::shared_ptr<ActInfo>& act) {
  ApplyAct(act);
  Show(*act->Chapter, SelectedAct);
}

void CampaignBattleModeFacade::ApplyAct(const std::shared_ptr<ActInfo>& act) {
  SelectedAct = WithCampaign(act);
  SelectedChapter = WithCampaign(act->Chapter->shared_from_this());
  SelectedCampaign = CampaignOf(*act).shared_from_this();
}

std::shared_ptr<ActInfo> CampaignBattleModeFacade::ActToShow(const ChapterInfo& chapter) const {
  std::vector<std::shared_ptr<ActInfo>> acts = chapter.Acts;
  std::erase_if(acts, [](const auto& act) { return act->Status.IsLockedBy(ELockReason::AboveLevel); });
  if (acts.empty()) return nullptr;
  if (std::ranges::find(acts, SelectedAct) != acts.end()) return SelectedAct;
  const auto next = std::ranges::find_if(
      acts, [](const auto& act) { return !act->Stages.empty() && !act->Stages.back()->AlreadyBeatenStage(); });
  return next == acts.end() ? acts.back() : *next;
}

CampaignBattleModeFacade::Campaign CampaignBattleModeFacade::GetDailyChallengeCampaign() const {
  const auto& campaigns = Campaigns();
  const auto found =
      std::ranges::find_if(campaigns, [](const Campaign& one) { return one->IsAvailableDailyChallenge(); });
  return found == campaigns.end() ? nullptr : *found;
}

std::string CampaignBattleModeFacade::GetNextValidCampaignUiState() const {
  if (!SelectedAct || SelectedAct->Chapter->Campaign->DisabledByCompletion) return State::HOME;
  return SelectedAct->Chapter->DisabledByCompletion ? CampaignStates::CHAPTERS : UIStateConstants::CAMPAIGN;
}

void CampaignBattleModeFacade::LeaveIfEnded(const CampaignInfo& campaign) const {
  if (std::ranges::find(Campaigns(), &campaign, &Campaign::get) != Campaigns().end()) return;
  EndEnergyOffer();
  The<BackButtonFacade>()->GoBack();
}

CampaignBattleModeFacade::Stage CampaignBattleModeFacade::GetStageById(const std::string& stageId) const {
  return _battleModeService->GetStageById(stageId);
}

void CampaignBattleModeFacade::UpdateCampaignsInfo(Engine::Callback<void()> callback) {
  std::vector<std::string> ids;
  for (const Campaign& campaign : Campaigns()) ids.push_back(campaign->CampaignId());
  _battleModeService->RequestUpdatedCampaignsInfo(std::move(ids), std::move(callback));
}

// ---- Wins without a battle

int32_t CampaignBattleModeFacade::OwnedEnergy(const std::string& energyId) const {
  const auto& token = _inventoryFacade->Token;
  return energyId == token.CampaignEnergyId ? token.CampaignEnergy : _inventoryFacade->GetItemQuantity(energyId);
}

int32_t CampaignBattleModeFacade::GetMaxPossibleAutoWins(const StageInfo& stage) const {
  const ChapterInfo& chapter = *stage.Act->Chapter;
  const auto chapterModel = chapter.GameItem();
  const auto act = stage.Act->GameItem();
  const auto model = stage.GameItem();
  if (!chapterModel || !act || !model) return 0;  // the catalogue lacks it
  if (chapter.IsChallenge()) return std::min(chapter.ChallengeRemainingCompletions, chapterModel->AllowedCompletions());
  const int32_t cost = model->BattleCost();
  return cost < 1 ? INT32_MAX : OwnedEnergy(act->StageBattleCostItemId()) / cost;
}

int32_t CampaignBattleModeFacade::GetMaxPossibleAutoWinsWithOwnedEnergyOrShowBuyEnergyPopup(const StageInfo& stage) {
  const int32_t possible = GetMaxPossibleAutoWins(stage);
  const auto act = stage.Act->GameItem();
  if (possible > 0 || stage.Act->Chapter->IsChallenge() || !act || !stage.GameItem()) return possible;
  const std::string energyId = act->StageBattleCostItemId();
  const bool isCampaigns = energyId == _inventoryFacade->Token.CampaignEnergyId;
  const auto energy = isCampaigns ? nullptr : _gameItemFacade->GetGameItemById<GIGameEnergy>(energyId);
  OfferEnergy(energyId, 0,
              energy ? _gameItemFacade->GetGameItemById<GIConversionProduct>(energy->ConversionProductId()) : nullptr);
  return 0;
}

void CampaignBattleModeFacade::StageAutoWin(const Stage& stage) {
  const int32_t possible = GetMaxPossibleAutoWinsWithOwnedEnergyOrShowBuyEnergyPopup(*stage);
  if (possible < 1) return;
  if (possible > 1 && stage->RemainingCompletionsInPeriod > 1) {
    auto context = std::make_shared<MultiWinContext>();
    context->StageInfo = stage;
    context->CampaignId = SelectedCampaign ? SelectedCampaign->CampaignId() : "";
    context->OnMultiWinSuccessCallback = Engine::Bind(
        this,
        [this](const std::shared_ptr<IStageInfo>& won, int16_t count) { AutoWinSucceededCallback.Raise(won, count); });
    UIManager::Instance().ChangeState(CampaignStates::MULTIPLE_AUTO_WIN_POPUP, context);
    return;
  }
  if (possible > 1 && stage->RemainingCompletionsInPeriod != 1) return;
  const auto show = [this, stage](const Drops& rewards) {
    if (rewards.empty()) return;
    AutoWinSucceededCallback.Raise(stage, int16_t(1));
    _rewardPopupFacade->ShowRewardsPopup(_localizationService->Localize("ui_text_battle_loot_victory"), rewards,
                                         stage->GetRewardHashReference());
  };
  RequestAutoWins(*stage, 1, Engine::Bind(this, show));
}

void CampaignBattleModeFacade::RequestAutoWins(const StageInfo& stage, int32_t count, RewardsListener finished) {
  const auto finish = [finished = std::move(finished), lock = UIManagerUtils::Lock(true)](const Drops& rewards) {
    finished(rewards);
  };
  _battleModeService->RequestStageAutoWin(stage, count, finish);
}

// ---- For the screens of a stage

int32_t CampaignBattleModeFacade::GetRefreshCostForStage(const StageInfo* stage) const {
  const auto model = stage ? stage->GameItem() : nullptr;
  if (!model) return 0;
  return The<RefreshScalingCostConfigData>()
      ->GetCostForRefreshesCount(model->RefreshScalingCostReference(), stage->RefreshesInPeriod + 1)
      .value_or(model->RefreshCost());
}

bool CampaignBattleModeFacade::RefreshStage(const Stage& stage) {
  if (_inventoryFacade->Currency.Gem >= GetRefreshCostForStage(stage.get())) {
    _battleModeService->RefreshStage(stage);
    return true;
  }
  _storeLinkFacade->LinkToStore(EStoreElement::Gem, 0);
  return false;
}

static int32_t IndexIn(const auto& all, const auto& wanted) {
  int32_t index = 0;
  for (const auto& item : all) {
    if (item.get() == &wanted) return index;
    ++index;
  }
  return 0;
}

std::string CampaignBattleModeFacade::GetStageUnlockDescription(const StageInfo& stage) const {
  LocalizationService& texts = *_localizationService;
  const auto model = stage.GameItem();
  if (model && model->AssetsMap().contains(EAssetType::UnlockDescriptionKey)) {
    return texts.Localize(
        LocalizationFacade::GetLocalizationKey(nullptr, "", &*model, EAssetType::UnlockDescriptionKey));
  }
  const ActInfo& act = *stage.Act;
  if (const int32_t index = IndexIn(act.Stages, stage); index > 0) {
    const StageInfo& previous = *act.Stages[size_t(index) - 1];
    const auto needed = previous.GameItem();
    const int32_t stars = needed ? std::max(1, needed->StartCountToNextStage()) : 0;  // it has to be won at least
    if (previous.MaximumStarCount >= stars) return "";
    return StringUtils::TryFormat(texts.Localize("campaign_stage_unlock"), stars, GetMatchTitle(previous));
  }
  if (act.Status.Enabled) return "";
  return StringUtils::TryFormat(texts.Localize("campaign_campaing_unlock"), IndexIn(act.Chapter->Acts, act) + 1);
}

static CampaignStoreCardsData& Cards() { return *The<CampaignStoreCardsData>(); }
void CampaignBattleModeFacade::GetStoreOfferEventsForCampaign(const std::string& campaignId,
                                                              std::vector<std::string>& offers) const {
  const auto& found = Cards().GetStoreOffersForCampaign(campaignId);
  offers.insert(offers.end(), found.begin(), found.end());
}
std::shared_ptr<StoreProductViewData> CampaignBattleModeFacade::FindStoreOfferCardForCampaign(
    const std::string& campaignId) const {
  return FindFirstActiveStoreOfferCard(Cards().GetStoreOffersForCampaign(campaignId));
}
std::shared_ptr<StoreProductViewData> CampaignBattleModeFacade::FindStoreOfferCardForAct(const ActInfo& act) const {
  return FindFirstActiveStoreOfferCard(Cards().GetStoreOffersForAct(act.Chapter->Campaign->CampaignId(), act.ActId()));
}
std::shared_ptr<StoreProductViewData> CampaignBattleModeFacade::FindFirstActiveStoreOfferCard(
    const std::vector<std::string>& offers) const {
  for (const std::string& offer : offers) {
    if (auto card = _storeFacade->FindActiveStoreProductViewDataByEventId(offer)) return card;
  }
  return nullptr;
}

// ---- Events that may open or close campaigns

void CampaignBattleModeFacade::ListenForChanges() {
  MessageRouter::AddListener<ActSelectedMessage>(
      Engine::Bind(this, [this](const ActSelectedMessage& message) { ApplyAct(message.SelectedAct); }));
  MessageRouter::AddListener<LevelUpMessage>(Engine::Bind(this, [this](const LevelUpMessage& message) {
    RequestCampaignUpdateIfChanged(ELockReason::BelowLevel, message.Experience);
    RequestCampaignUpdateIfChanged(ELockReason::AboveLevel, message.Experience);
  }));
  MessageRouter::AddListener<NewCharacterUnlockedMessage>(
      Engine::Bind(this, [this](const NewCharacterUnlockedMessage& message) {
        RequestCampaignUpdateIfChanged(ELockReason::MissingCharacter, message.NewItem);
      }));
  MessageRouter::AddListener<LeaguePromotionMessage>(Engine::Bind(this, [this](const LeaguePromotionMessage& message) {
    RequestCampaignUpdateIfChanged(ELockReason::BelowLeague, message.Info);
  }));
  MessageRouter::AddListener<LeagueDemotionMessage>(Engine::Bind(this, [this](const LeagueDemotionMessage& message) {
    RequestCampaignUpdateIfChanged(ELockReason::BelowLeague, message.Info);
  }));
}

void CampaignBattleModeFacade::RequestCampaignUpdateIfChanged(ELockReason reason, const Engine::Any& data) {
  for (const Campaign& campaign : Campaigns()) {
    if (campaign->HasUnlockRequirementChanged(reason, data)) {
      _battleModeService->RequestUpdatedCampaignInfo(campaign->CampaignId());
    }
  }
}

void CampaignBattleModeFacade::WaitForNextDay() {
  static constexpr int64_t day = 86400000, second = 1000;
  const int64_t now = _globalTimeFacade->ServerTime();
  _nextDay->Set(now - now % day + day + second);
}

}  // namespace Quib
