/*
 * Shows one battle achievement of an event as a card with a ladder of rewards, one for each stage.
 * OnShow fills the fixed parts and subscribes to the event facade; each update leads through
 * ShowStatus to ShowLadder, which rebuilds _items from the cached stages and statuses.
 * ClaimAchievement reads the rewards that are due from the same _items, so it offers what the card
 * last showed. OnHide undoes the subscriptions and empties the list.
 */
#include "source/Features/Zaph/Achievements/ZaphAchievementCardViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Zaph/Achievements/ZaphAchievementLadder.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphAchievementCardViewModel, InitializableViewModel, Title, Description, Icon, InAnimation, ShowLoading,
         ClaimAvailable, ShowCompletedTag, AchievementRewards, ClaimAchievement);

static constexpr size_t _entryAnimations = 6;

// ---- Lifecycle

void ZaphAchievementCardViewModel::OnShow() {
  CardOf::OnShow();
  // Leaves before subscribing, so the handlers below can use _data without checking it again.
  if (!_data || !_data->BattleAchievement || !_data->ZaphEventInfo) return;
  const auto events = The<ZaphEventFacade>();
  events->OnZaphBattleAchievementsStatusUpdated.Add(Engine::Bind<&ZaphAchievementCardViewModel::HandleStatus>(this));
  events->OnZaphStagesCacheUpdated.Add(Engine::Bind<&ZaphAchievementCardViewModel::HandleStages>(this));
  const Battle::IBattleAchievement& achievement = *_data->BattleAchievement;
  Title = Localized(achievement.TitleKey());
  Description = ZaphEventFacade::GetFormattedAchievementDescription(achievement);
  DownloadableAssetHelper::DownloadAndFillRawImage(achievement.RibbonImage(), this, Icon);
  ShowStatus();
  // Derived from the title key's length, so an achievement gets the same animation every time: a
  // key of 20 characters gives 1 + 20 % 6 = 3, and the result lies between 1 and 6.
  InAnimation = "achievements_type_in_" + std::to_string(1 + achievement.TitleKey().size() % _entryAnimations);
}

void ZaphAchievementCardViewModel::OnHide() {
  // The same two bindings as in OnShow; without their removal a hidden card would still react to
  // updates.
  const auto events = The<ZaphEventFacade>();
  events->OnZaphBattleAchievementsStatusUpdated.Remove(Engine::Bind<&ZaphAchievementCardViewModel::HandleStatus>(this));
  events->OnZaphStagesCacheUpdated.Remove(Engine::Bind<&ZaphAchievementCardViewModel::HandleStages>(this));
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, Icon);
  AchievementRewards.Clear();
  _items.clear();
  CardOf::OnHide();
}

// The update is sent for every event, so those of others are ignored.
void ZaphAchievementCardViewModel::HandleStatus(const std::string& eventId) {
  if (eventId == _data->ZaphEventInfo->Id) ShowStatus();
}
// Compares the object itself, not the id.
void ZaphAchievementCardViewModel::HandleStages(const std::shared_ptr<ZaphEventInfo>& event) {
  if (event == _data->ZaphEventInfo) ShowStatus();
}

// ---- The rewards

// While the achievements' status is loading, the card keeps its content.
void ZaphAchievementCardViewModel::ShowStatus() {
  const auto& event = _data->ZaphEventInfo;
  // The ladder needs both the statuses and the stages; either can arrive last, and its update
  // brings the card here again.
  ShowLoading = event->BattleAchievementsStatusDirty || The<ZaphEventFacade>()->GetCachedStages(event).empty();
  if (!ShowLoading) ShowLadder();
}

void ZaphAchievementCardViewModel::ShowLadder() {
  using enum EZaphAchievementClaimState;
  const auto& event = _data->ZaphEventInfo;
  const std::string& id = _data->BattleAchievement->Id();
  const auto stages =
      The<ZaphEventFacade>()->GetSortedAchievementStagesRewardsForEvent(event, *_data->BattleAchievement);
  std::vector<std::string> stageIds;
  for (const auto& stage : stages) stageIds.push_back(stage->StageId);
  // Null if no status is cached for this achievement; the ladder is then built from an empty set.
  const auto* statuses = event->GetCachedBattleAchievementStatusList(id);
  const auto ladder = LadderOf(stageIds, statuses ? *statuses : ZaphEventInfo::StatusPerStage());

  _items.clear();
  const int32_t count = int32_t(stages.size());
  // The list runs from the last stage down to the first, while StageNumber keeps the stage's own
  // position, starting from 1.
  for (int32_t index = count - 1; index >= 0; --index) {
    const ZaphEventStageInfo& stage = *stages[size_t(index)];
    const auto state = ladder.States[size_t(index)];
    const bool isLast = index == count - 1;
    // Each stage must have rewards listed under this achievement, as a missing pair throws here.
    _items.push_back({.StageRewards = event->BattleAchievementsRewards.at({id, stage.StageId}),
                      .ClaimState = state,
                      .StageNumber = index + 1,
                      .StageDifficultyName = stage.Difficulty,
                      .StageId = stage.StageId,
                      .IsLast = isLast,
                      .IsTopAvailable = state == Available && index == ladder.Top,
                      .IsLastAvailable = state == Available && isLast});
  }
  ClaimAvailable = std::ranges::count(ladder.States, Available) > 0;
  // With no stages, count - 1 is -1, so the check of count keeps an empty ladder from passing as
  // completed.
  ShowCompletedTag = count > 0 && ladder.Top == count - 1 && !ClaimAvailable;
  // Converts a stage's index to its place in the reversed list: with 4 stages and Top at 1, the
  // target is 4 - 1 - 1 = 2. If nothing can be claimed, it is 3, the first stage.
  const int32_t target = count - 1 - (ClaimAvailable ? ladder.Top : 0);
  AchievementRewards =
      RecyclerContext{.Elements = _items, .TargetIndex = target, .Behavior = ERecyclerListBehavior::CenterAtTarget};
}

// ---- Claiming

ZaphAchievementCardViewModel::Drops ZaphAchievementCardViewModel::DueRewards() const {
  // Adds up the rewards of all claimable stages, one entry for each item: 50 and 100 of the same
  // item become a single drop of 150. The order is that of the first appearance.
  Drops due;
  for (const auto& item : _items) {
    if (item.ClaimState != EZaphAchievementClaimState::Available) continue;
    for (const auto& drop : item.StageRewards.ItemDrops) {
      const auto same = std::ranges::find(due, drop->ItemId, [](const auto& added) { return added->ItemId; });
      if (same == due.end()) {
        // A copy, because the amount may grow below, and the original drop is shared with the
        // event's data.
        due.push_back(std::make_shared<GIItemDropEntity>(*drop));
      } else {
        (*same)->Amount += drop->Amount;
      }
    }
  }
  return due;
}

static bool IsGadget(const std::shared_ptr<GIItemDropEntity>& drop) {
  const auto item = The<GameItemFacade>()->GetModelById(drop->ItemId);
  // An item that isn't in the catalogue doesn't count as a gadget, so its popup doesn't wait for
  // the server.
  return item && item->Type() == GameItemType::GadgetDrop;
}

// The rewards are shown before the server has responded, unless there is a gadget among them: only the server knows its
// stats.
void ZaphAchievementCardViewModel::ClaimAchievement() {
  // Collected before the claim, since ShowStatus at the end may rebuild _items with other states.
  const Drops due = DueRewards();
  // Also stops a second tap once the first has left nothing to claim.
  if (due.empty()) return;
  const auto events = The<ZaphEventFacade>();
  const auto& event = _data->ZaphEventInfo;
  const std::string& id = _data->BattleAchievement->Id();
  if (std::ranges::any_of(due, IsGadget)) {
    // The lock is held by the callback, so it outlasts this method and stays until the callback is
    // gone. The popup shows the drops that the server gives, not the sums in due.
    const auto show = [this, lock = UIManagerUtils::Lock(true)](const Drops& given) { ShowRewardsPopup(given, false); };
    events->ClaimBattleAchievement(event, id, Engine::Bind(this, show), {});
  } else {
    events->ClaimBattleAchievement(event, id, {}, {});
    ShowRewardsPopup(due, true);
  }
  // Reads the event's state again, so that a change already made by the claim shows at once.
  ShowStatus();
}

void ZaphAchievementCardViewModel::ShowRewardsPopup(const Drops& rewards, bool isPredicted) const {
  The<RewardPopupFacade>()->ShowRewardsPopup(Localized("zaph_achievements_reward_popup_title"), rewards, "", "", {},
                                             isPredicted);
}

}  // namespace Quib
