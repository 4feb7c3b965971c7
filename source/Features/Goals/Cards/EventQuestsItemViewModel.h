#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Features/Goals/Cards/GoalsItemViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct EventQuestItemViewModelData;

// A card on a page of event quests: the ribbon above an event's quests, a quest, or the notice that all are done.
class EventQuestsItemViewModel : public GoalsItemViewModel {
 public:
  PropertyBinding<bool> IsRibbon, IsClaimPeriod;
  PropertyBinding<bool> IsCompleted;     // all quests of the event are done
  PropertyBinding<bool> HasDescription;  // the card shows a quest
  // For the bonus quest; EnableBonusCta until all others are done.
  PropertyBinding<bool> BonusAnimParam, EnableBonusCta;
  PropertyBinding<std::string> BonusQuestCtaText, EventGroupHeaderText, EndsInTimer;
  PropertyBinding<Engine::Color> RibbonColor;
  PropertyBinding<RawImageBindingSetup> RibbonIcon;
  PropertyBinding<float> CardSize;  // the card's height

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ShowRibbon();
  void HandleRibbonEnded();

  float _ribbonHeight = 0, _questHeight = 0;
  std::shared_ptr<EventQuestItemViewModelData> _card;
  ServerCountdown _end{EndsInTimer, Engine::Bind<&EventQuestsItemViewModel::HandleRibbonEnded>(this)};
  DESCRIBED(EventQuestsItemViewModel)
};

}  // namespace Quib
