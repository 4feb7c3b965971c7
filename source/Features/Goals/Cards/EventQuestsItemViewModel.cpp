#include "source/Features/Goals/Cards/EventQuestsItemViewModel.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/Screen/EventQuestTabs.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EventQuestsItemViewModel, GoalsItemViewModel, IsRibbon, IsClaimPeriod, IsCompleted, HasDescription,
         BonusAnimParam, EnableBonusCta, BonusQuestCtaText, EventGroupHeaderText, EndsInTimer, RibbonColor, RibbonIcon,
         CardSize, _ribbonHeight, _questHeight);

void EventQuestsItemViewModel::SetData(const Engine::Any& data) {
  _card = data.TryShare<EventQuestItemViewModelData>();
  GoalsItemViewModel::SetData(_card ? Engine::Any(_card->Quest) : data);
}

void EventQuestsItemViewModel::OnShow() {
  GoalsItemViewModel::OnShow();
  if (!_card) return;
  const ViewItemType type = _card->ItemType;
  IsRibbon = type == ViewItemType::Ribbon;
  HasDescription = _card->Quest != nullptr;
  CardSize = IsRibbon ? _ribbonHeight : _questHeight;
  BonusAnimParam = type == ViewItemType::BonusQuest;
  EnableBonusCta = BonusAnimParam && _card->Quest->State == EGoalQuestState::Available;
  BonusQuestCtaText = BonusAnimParam ? Localized(_card->EventQuestInfo->BonusQuestCTAText) : "";
  if (IsRibbon) ShowRibbon();
  IsCompleted = type == ViewItemType::CompletedQuest;
  if (!IsCompleted) return;
  Name = Localized("event_quest_congratulation_loc_key");
  IsFinished = true;
  AlphaCanvasGroup = 0;
}

void EventQuestsItemViewModel::ShowRibbon() {
  const EventQuestInfo& event = *_card->EventQuestInfo;
  RibbonColor = event.RibbonColor;
  EventGroupHeaderText = Localized(event.EventGroupHeaderText);
  DownloadableAssetHelper::DownloadAndFillRawImage(event.RibbonImagePath, this, RibbonIcon);
  IsClaimPeriod = The<GlobalTimeFacade>()->ServerTime() >= event.ClaimDate;
  _end.Set(IsClaimPeriod ? event.EndDate : event.ClaimDate);
}

void EventQuestsItemViewModel::HandleRibbonEnded() {
  const auto reload = _card->OnQuestUpdate;  // a copy: the call gives this card other data
  reload();
}

void EventQuestsItemViewModel::OnHide() {
  _end.Clear();
  if (IsRibbon) DownloadableAssetHelper::ClearHandle(_card->EventQuestInfo->RibbonImagePath, this);
  GoalsItemViewModel::OnHide();
}

}  // namespace Quib
