#include "source/Features/Goals/BattlePass/BattlePassViewModel.h"

#include "engine/ui/UiRect.h"
#include "framework/UI/UIManager.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Goals/BattlePass/BattlePassMilestoneViewModel.h"
#include "source/Features/Goals/BattlePassFacade.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Features/Goals/GoalsStates.h"
#include "source/Features/LiveOps/LiveOpsStates.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Self = BattlePassViewModel;

DESCRIBE(BattlePassViewModel, InitializableViewModel, BPProgressBar, PBCompletedPRogressBar, NextMilestoneShare,
         BPCurrentPoints, BPTimer, BPSeasonTitle, BPSeasonDescription, BPBannerImageBundle, BPPremiumIconImageBundle,
         BattlePassList, BattlePassLevel, BPIsAtLastMilestone, WaitingBattlePassClaimAllResponse,
         EnableBattlePassClaimButton, IsPremium, IsUnlockingBattlePass, UnlockButtonActive, UnlockButtonText,
         ClaimAllBattlePassQuests, OpenBPOffersPopup, _progressBarSpeed, _horizontalPadding,
         _battlePassPremiumStoreFallback, _battlePassCell);

// ---- Lifecycle

void BattlePassViewModel::Initialize() {
  _events = The<EventQuestServiceOnline>();
  ListenWhileShown<&Self::HandleQuests, &Self::HandleClaimed>(this);
}

void BattlePassViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _events->OnIsPremiumBattlePassUpdated.Add(Engine::Bind<&Self::HandlePremium>(this));
  UpdateBattlePassBindings(false);
}

void BattlePassViewModel::OnHide() {
  _events->OnIsPremiumBattlePassUpdated.Remove(Engine::Bind<&Self::HandlePremium>(this));
  StopRoutine(_celebration);
  _nearEnd.Clear();
  _end.Clear();
  InitializableViewModel::OnHide();
}

// ---- Season and progress

void BattlePassViewModel::UpdateBattlePassBindings(bool smooth) {
  const auto battlePass = _events->BattlePass;
  if (!battlePass) {
    _points.Set(0);
    _completed.Set(0);
    _nearEnd.Clear();
    _end.Clear();
    NextMilestoneShare = 0;
    BPCurrentPoints = "0";
    BPTimer = "";
    BattlePassList = RecyclerContext();
    EnableBattlePassClaimButton = UnlockButtonActive = false;
    return;
  }
  IsPremium = _events->IsPremiumBattlePass;
  EnableBattlePassClaimButton = battlePass->HasClaimableQuest();
  if (battlePass->BattlePassInfo) ShowSeason(*battlePass->BattlePassInfo);
  ShowMilestones(*battlePass, smooth);
  ShowProgress(*battlePass, smooth);
  ShowEnd(*battlePass);
  if (battlePass->IsUnlockingBattlePass() && !_celebration.IsRunning()) _celebration = StartRoutine(CelebratePremium());
}

void BattlePassViewModel::ShowSeason(const BattlePassInfo& season) {
  BPSeasonTitle = season.SeasonTitleLocalizationKey;
  BPSeasonDescription = season.SeasonDescriptionLocalizationKey;
  const auto show = [](const AssetMap& assets, PropertyBinding<std::string>& path) {
    const std::string& icon = assets[EAssetType::Icon];
    if (!icon.empty()) path = The<AssetFacade>()->GetAssetEnginePath(icon);
  };
  show(season.BannerAssetMap, BPBannerImageBundle);
  show(season.PremiumIconAssetMap, BPPremiumIconImageBundle);
}

void BattlePassViewModel::ShowMilestones(const EventQuestInfo& battlePass, bool smooth) {
  std::vector<std::shared_ptr<BattlePassMilestoneViewData>> milestones;
  for (const auto& quest : battlePass.RelatedQuests) {
    milestones.push_back(std::make_shared<BattlePassMilestoneViewData>(int32_t(milestones.size()) + 1, quest));
  }
  std::ranges::stable_sort(milestones, {}, [](const auto& milestone) { return milestone->Quest->Priority; });
  BattlePassLevel = battlePass.NextMilestoneNumber();
  BPIsAtLastMilestone = battlePass.NextAvailableQuestIndex < 0;
  BattlePassList = RecyclerContext{
      .Elements = std::move(milestones),
      .TargetIndex = BattlePassLevel,
      .Behavior = smooth ? ERecyclerListBehavior::CenterAtTargetSmooth : ERecyclerListBehavior::CenterAtTarget};
}

// Every milestone has the same length on the bar, whatever points it needs.
void BattlePassViewModel::ShowProgress(const EventQuestInfo& battlePass, bool smooth) {
  const auto& current = battlePass.NextAvailableQuest ? battlePass.NextAvailableQuest : battlePass.LastQuest;
  if (!current || !_battlePassCell) return;
  const int64_t total = current->TotalProgress;
  const int64_t points = battlePass.NextAvailableQuest ? current->CurrentProgress : total;
  const int64_t before = battlePass.LastCompletedQuest ? battlePass.LastCompletedQuest->TotalProgress : 0;
  BPCurrentPoints = Engine::Format("{0}/{1}", points, total);
  NextMilestoneShare = float(points) / float(std::max<int64_t>(total, 1));

  const float width = _battlePassCell->Size().X;
  const float length = width * float(battlePass.RelatedQuests.size());
  const float completed = width * float(battlePass.LastCompletedQuestIndex + 1);
  const float share = float(points - before) / float(std::max<int64_t>(total - before, 1));
  const auto fill = [&](SmoothFill& bar, float value) { smooth ? bar.GoTo(value, _progressBarSpeed) : bar.Set(value); };
  fill(_points, (completed + width * share) / length);
  fill(_completed, completed / (length + _horizontalPadding));
}

// ---- The end of the season

void BattlePassViewModel::ShowEnd(const EventQuestInfo& battlePass) {
  _end.Set(battlePass.EndDate);
  _nearEnd.Set(battlePass.EndDate - int64_t(1000) * BP_EVENT_ENDING_THRESHOLD);
  UpdateUnlockButton();
}

// In the last minute the premium battle pass can't be bought, since it would soon be worthless.
void BattlePassViewModel::UpdateUnlockButton() {
  UnlockButtonActive = _end.SecondsLeft() > BP_EVENT_ENDING_THRESHOLD;
  UnlockButtonText =
      Localized(UnlockButtonActive ? "battlepass_screen_premium_track_btn_unlock" : "battle_pass_event_ending");
}

void BattlePassViewModel::HandleEnd() {
  BPTimer = "";
  constexpr auto code = Client::TECustomErrorType::ERROR_BATTLE_PASS_EVENT_IS_FINISHED;
  BaseServiceErrorHandler::SendErrorMessage(EServiceErrorGroup::BattlePass, int32_t(code),
                                            BaseServiceErrorHandler::ConfigFor(code, DefaultErrorType::NONE),
                                            EErrorBehaviour::Message);
}

// ---- The rewards

void BattlePassViewModel::ClaimAllBattlePassQuests() {
  if (WaitingBattlePassClaimAllResponse) return;
  const SharedGuard wait = GuardFlag(WaitingBattlePassClaimAllResponse);
  const SharedGuard lock = UIManagerUtils::Lock();
  _events->ClaimAllBattlePassQuests(
      Engine::Bind(this, [this, wait, lock](const Drops& drops) { HandleRewards(drops); }),
      Engine::Bind(this, [this, wait, lock] { EnableBattlePassClaimButton = false; }));  // until the quests are updated
}

void BattlePassViewModel::HandleRewards(const Drops& drops) {
  GIItemDropEntity::List rewards;
  PlayerItemDropAsync::ParseRequestDrops(drops, rewards);
  The<RewardPopupFacade>()->ShowBattlePassRewardsPopup(rewards);
  UpdateBattlePassBindings(true);
}

// ---- The premium battle pass

// The animation waits until no other screen covers the battle pass.
Engine::Routine BattlePassViewModel::CelebratePremium() {
  co_await Engine::Until([] { return UIManagerUtils::IsAtStateOnly(GoalsStates::BATTLE_PASS); });
  IsUnlockingBattlePass = true;
  if (_events->BattlePass) _events->BattlePass->SetIsUnlockingBattlePass(false);
}

void BattlePassViewModel::OpenBPOffersPopup() {
  auto open = [this](bool isPremium) {
    if (!isPremium && IsShown() && UnlockButtonActive) ShowOffers();
  };
  The<BattlePassFacade>()->RequestIsPremium(Engine::Bind(this, std::move(open)));
}

void BattlePassViewModel::ShowOffers() {
  const auto& season = _events->BattlePass ? _events->BattlePass->BattlePassInfo : nullptr;
  std::vector<std::shared_ptr<BattlePassOffer>> offers;
  if (season) offers = {season->FirstOffer, season->SecondOffer};
  std::erase_if(offers, [](const auto& offer) { return !offer || !offer->GetStoreProduct(); });
  if (offers.size() == 2) return UIManager::Instance().ChangeState(GoalsStates::BATTLE_PASS_OFFERS_POPUP);
  for (const auto& offer : offers) {
    if (const auto interstitial = offer->GetInterstitialOffer()) {
      return UIManager::Instance().ChangeState(LiveOpsStates::PURCHASE_INTERSTITIAL, interstitial);
    }
  }
  DeepLinkManager::Instance().OpenUri(_battlePassPremiumStoreFallback);
}

}  // namespace Quib
