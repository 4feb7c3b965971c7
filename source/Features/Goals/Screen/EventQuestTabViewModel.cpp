#include "source/Features/Goals/Screen/EventQuestTabViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Goals/GIEventQuestTabInfo.h"
#include "source/Features/Goals/GoalsStates.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Self = EventQuestTabViewModel;

DESCRIBE(EventQuestTabViewModel, InitializableViewModel, TabActive, TabHighlight, TabLabel, TabTimer, OnTabClick,
         _place, _isOfBattlePass);

// Listens from the start, not only while it is shown: the message is what makes the tab appear.
void EventQuestTabViewModel::HandleCreation() {
  ViewModelOf::HandleCreation();
  if (_isOfBattlePass) {
    MessageRouter::AddListener<BattlePassTabsUpdatedMessage>(Engine::Bind<&Self::HandleBattlePassTabs>(this));
  } else {
    MessageRouter::AddListener<EventQuestTabsUpdatedMessage>(Engine::Bind<&Self::HandleEventTabs>(this));
  }
}

static Engine::Any At(int32_t index, const std::vector<EventQuestTabs::Tab>& tabs) {
  return size_t(index) < tabs.size() ? Engine::Any(tabs[size_t(index)]) : Engine::Any();
}
void EventQuestTabViewModel::HandleEventTabs(const EventQuestTabsUpdatedMessage& message) {
  SetData(At(_place, message.EventQuestsTabDatas));
}
void EventQuestTabViewModel::HandleBattlePassTabs(const BattlePassTabsUpdatedMessage& message) {
  SetData(At(_place, message.BattlePassTabDatas));
}

void EventQuestTabViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  const bool isMilestoneTab = _data && _data->IsOfBattlePass() && _data->Index == 0;
  TabActive = _data && (isMilestoneTab || !_data->EventQuestItems.empty());
  if (TabActive) {
    const auto& info = *_data->giEventQuestTabInfo;
    TabHighlight = info.HighlightTab();
    TabLabel = Localized(info.LabelKey());
  }
  UpdateTimer();
}

void EventQuestTabViewModel::UpdateTimer() {
  _timer.Clear();
  TabTimer = "";
  if (!TabActive) return;
  const float left = The<DailyGoalsAndQuestsFacade>()->GetEventQuestNextExpirationTime(_data->EventQuestInfos);
  if (left >= 1) _timer.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t(double(left) * 1000));
}

void EventQuestTabViewModel::OnHide() {
  _timer.Clear();
  ViewModelOf::OnHide();
}

void EventQuestTabViewModel::OnTabClick() {
  if (!_data) return;
  const auto index = size_t(_data->Index);
  EventQuestTabs::Open(_data->IsOfBattlePass() ? GoalsStates::BATTLE_PASS_STATES.at(index)
                                               : UIStateConstants::EVENT_QUEST_STATES.at(index));
}

}  // namespace Quib
