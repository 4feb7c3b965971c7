#include "source/Features/Goals/GoalsAndQuestsTooltipProvider.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Goals/GoalsTooltipQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- GoalTooltips

const GoalTooltips::Rules GoalTooltips::Rewards{
    [](const DailyGoalOrQuestInfo& quest) { return quest.State == EGoalQuestState::Claimable; },
    [](EGoalQuestType quest, EGoalQuestType queued) { return quest > queued; }};
const GoalTooltips::Rules GoalTooltips::Progress{
    [](const DailyGoalOrQuestInfo& quest) {
      return quest.State == EGoalQuestState::Available && quest.CurrentProgress > 0;
    },
    [](EGoalQuestType quest, EGoalQuestType queued) { return quest == EGoalQuestType::DailyGoal || quest > queued; }};

void GoalTooltips::View(const Quests& quests) {
  for (const Quest& quest : quests) _viewed[quest->UniqueId] = quest->CurrentProgress;
}

GoalTooltips::Quest GoalTooltips::Choose(const Quests& quests, const Quest& mainHudQuest) {
  Quest next;
  for (const Quest& quest : quests) {
    if (IsUnknown(*quest)) {
      View({quest});  // a quest that has just appeared gets no tooltip
    } else if (HasMoved(*quest)) {
      Withdraw(quest->UniqueId);
      if (!_rules.IsNews(*quest)) continue;
      View({quest});
      if (ReplacesQuest(quest, mainHudQuest)) next = _queued = quest;
    }
  }
  return next;
}

bool GoalTooltips::IsUnknown(const DailyGoalOrQuestInfo& quest) const {
  return !quest.UniqueId.empty() && !_viewed.contains(quest.UniqueId) && !_queued;
}
bool GoalTooltips::HasMoved(const DailyGoalOrQuestInfo& quest) const {
  const auto viewed = _viewed.find(quest.UniqueId);
  return viewed == _viewed.end() || viewed->second < quest.CurrentProgress;
}
bool GoalTooltips::ReplacesQuest(const Quest& quest, const Quest& mainHudQuest) const {
  const auto isMain = [&](const Quest& other) { return mainHudQuest && other->UniqueId == mainHudQuest->UniqueId; };
  if (!_queued || isMain(quest)) return true;
  return !isMain(_queued) && _rules.IsBetter(quest->GoalQuestType, _queued->GoalQuestType);
}

void GoalTooltips::Withdraw(const std::string& questId) {
  if (_queued && _queued->UniqueId == questId) Forget();
}

// ---- GoalsAndQuestsTooltipProvider

GoalsAndQuestsTooltipProvider::GoalsAndQuestsTooltipProvider()
    : _claimable(GoalTooltips::Rewards), _inProgress(GoalTooltips::Progress) {
  Morvent::MessageRouter::AddListener<TooltipItemMessage>(
      Engine::Bind<&GoalsAndQuestsTooltipProvider::HandleShown>(this));
}

void GoalsAndQuestsTooltipProvider::Update(const Quests& quests, const Quest& mainHudQuest) {
  if (!TutorialStatus::IsOnRailsCompleted()) {  // during the first tutorial no tooltip may distract the player
    _claimable.View(quests);
    _inProgress.View(quests);
    return;
  }
  const Quest claimable = _claimable.Choose(quests, mainHudQuest);
  const Quest inProgress = _inProgress.Choose(quests, mainHudQuest);
  const Quest next = claimable ? claimable : inProgress;
  if (!next) return;
  The<QueueService>()->Enqueue(std::make_shared<GoalsTooltipQueueCommand>(
      next, EQueuePriority::MsgRouter_QuestTooltip, Engine::Bind<&GoalsAndQuestsTooltipProvider::HasQueuedItem>(this)));
}

bool GoalsAndQuestsTooltipProvider::HasQueuedItem(const Quest& quest) const {
  return _claimable.IsQueued(quest) || _inProgress.IsQueued(quest);
}

void GoalsAndQuestsTooltipProvider::HandleShown(const TooltipItemMessage&) {
  _claimable.Forget();
  _inProgress.Forget();
}
void GoalsAndQuestsTooltipProvider::OnItemClaimed(const std::string& questId) {
  _claimable.Withdraw(questId);
  _inProgress.Withdraw(questId);
}

}  // namespace Quib
