#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Features/Goals/Cards/GoalsItemViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct EventQuestItemViewModelData;

// A card on a page of event quests: the ribbon above an event's quests, one of them, or that all are done.
class EventQuestsItemViewModel : public GoalsItemViewModel {
 public:
  PropertyBinding<bool> IsRibbon, IsClaimPeriod;
  PropertyBinding<bool> IsCompleted;                     // the event has nothing more for him
  PropertyBinding<bool> HasDescription;                  // it is a quest
  PropertyBinding<bool> BonusAnimParam, EnableBonusCta;  // the one that all others bring; they are still to be done
  PropertyBinding<std::string> BonusQuestCtaText, EventGroupHeaderText, EndsInTimer;
  PropertyBinding<Engine::Color> RibbonColor;
  PropertyBinding<RawImageBindingSetup> RibbonIcon;
  PropertyBinding<float> CardSize;  // its height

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
